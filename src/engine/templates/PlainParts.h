#pragma once
// How the parts of plain templates look. Sizes are in units: the screen is 1920 wide and 1080 high.
#include "engine/ui/Ui.h"

namespace engine::plain {
// All stands in a grid of small cells.
constexpr Vec2 Cell{120, 26}, Gap{16, 12};

constexpr float Across(int32_t cells)
{
    return cells * (Cell.x + Gap.x) - Gap.x;
}

constexpr float Down(int32_t cells)
{
    return cells * (Cell.y + Gap.y) - Gap.y;
}

constexpr float High = 64, Padding = 24, FramePadding = 16, CellPadding = 12;

constexpr Color Rgb(uint32_t rgb)
{
    return {(rgb >> 16) / 255.0f, (rgb >> 8 & 255) / 255.0f, (rgb & 255) / 255.0f, 1};
}

constexpr Color PanelColor = Rgb(0x1f2633), EdgeColor = Rgb(0x5d7294), FrameColor = Rgb(0x2a3344),
                TrackColor = Rgb(0x151a24), ButtonColor = Rgb(0x2f6fe0), QuietColor = Rgb(0x475670),
                MarkColor = Rgb(0x3b5f9c), MarkTextColor = Rgb(0xdfe8f7), TickColor = Rgb(0x4c8dff),
                BarColor = Rgb(0x41597f), CaptionColor = Rgb(0xa9b6cb), White, Clear{1, 1, 1, 0};

// --- Objects and where they stand ---
template <class T>
T& Need(SceneObject& object)
{
    return *object.GetOrAdd<T>().Get();
}

SceneObject& AddBelow(SceneObject& parent, std::string name);

struct Insets {
    float left = 0, right = 0, top = 0, bottom = 0;
};

void Cover(SceneObject& object, Insets insets = {}); // all of its parent, but for the insets
void CoverTop(SceneObject& object, float height, Insets insets = {});
void Pin(SceneObject& object, Vec2 place, Vec2 size, Vec2 offset = {}); // place: 0 to 1, in its parent and in itself
void SetSize(SceneObject& object, Vec2 size, bool stretches);           // in a layout; what stretches fills its cells
Image& Paint(SceneObject& object, Color color, float corner = 8);
Text& Write(SceneObject& object, std::string text, float size, Color color = White,
            Text::Align align = Text::Align::Left);

// --- Parts ---
// What frames a part decides on its size.
enum class Place { Panel, Frame, Cell };
// Who stands beside whom: a part of another kind begins a new row.
enum class Kind { Unseen, Words, Widget, Button, Buttons, Frame, Mark, List };

std::string_view LastWord(std::string_view caption); // that is no number
bool IsOfInterface(std::string_view type);           // UIPopup_Shop
// A part that holds no others.
Kind Dress(SceneObject& part, const std::string& caption, Place place);
Kind DressButton(Button& button, const std::string& caption, Place place, SceneObject& label);
void DressList(ScrollArea& list);
void AddListCaption(ScrollArea& list, const std::string& caption);
} // namespace engine::plain
