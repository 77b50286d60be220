#pragma once
#include "engine/math/Math.h"

// The colours of the interface. Files and rich text know them by their names in lower case.
namespace engine::palette {
constexpr Color Rgb(uint32_t rgb, float alpha = 1)
{
    return {(rgb >> 16) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, alpha};
}

constexpr Color Ink = Rgb(0x1c1826);    // outlines, shadows, tracks
constexpr Color Night = Rgb(0x241f3d);  // pages, rows
constexpr Color Panel = Rgb(0x342d57);  // panels
constexpr Color Raised = Rgb(0x4d4480); // heads, quiet buttons
constexpr Color Muted = Rgb(0xb9b1dc);  // captions
constexpr Color Paper = Rgb(0xfff8ec);  // text, icons
constexpr Color Gold = Rgb(0xffc83a);   // the main action, rewards
constexpr Color Blue = Rgb(0x3d9bff);   // buttons, chosen tabs, the player's own side
constexpr Color Red = Rgb(0xf0503c);    // close, alerts, the rival
constexpr Color Green = Rgb(0x62d26f);  // health, success
constexpr Color Violet = Rgb(0xa578f5); // offers

// Reads what ParseColor reads, and names such as "gold". "ink/60" is ink that is 60% opaque.
std::optional<Color> Parse(std::string_view text);

// Multiplies channel by channel.
constexpr Color Tinted(Color color, Color tint)
{
    return {color.r * tint.r, color.g * tint.g, color.b * tint.b, color.a * tint.a};
}

// Multiplies the alpha alone.
constexpr Color Faded(Color color, float opacity)
{
    return {color.r, color.g, color.b, color.a * opacity};
}

// Interpolates all four channels.
inline Color Mixed(Color from, Color to, float t)
{
    return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t), Lerp(from.a, to.a, t)};
}
} // namespace engine::palette
