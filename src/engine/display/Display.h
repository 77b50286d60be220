#pragma once
#include "engine/math/Math.h"

namespace engine {
// Pictures of frames, and the drawing that components do themselves.
struct Display {
    // Draws a frame as large as the screen into a texture, which lives until it is destroyed. Works without a window
    // too. The texture is transparent where a camera's background is. Returns null where nothing can be drawn.
    static Texture* Capture();

    // Writes such a frame as an opaque PNG file.
    static bool SaveFrame(const std::string& png);

    // Lets the screen show its last picture again in this frame, whatever has changed, unless it has another size now.
    // Nothing takes a tap that begins meanwhile: the player can't mean what he doesn't see yet.
    static void KeepPicture();
    static bool KeepsPicture();

    // Copies a picture into a target of any size. Inside OnImage it may pass through a material, which is one of:
    // - levels, with "_Gamma", "_InBlack", "_InWhite", "_OutBlack" and "_OutWhite";
    // - a blur by "_Parameter" pixels: pass 0 shrinks, pass 1 blurs vertically and pass 2 horizontally;
    // - a trail, whose shader has "Ghost" in its name: pass 0 blends, pass 1 clears and pass 2 fades by "_alpha";
    // - a veil of glow and darker corners, with "_Bloom" and "_Vignette": pass 0 makes it, and pass 1 blends it.
    static void Copy(const Texture& source, Texture& target, const Material* through = nullptr, int32_t pass = 0);

    // Inside OnImage, returns whether to leave out costly effects, as in a window without a graphics card.
    static bool IsFast();

    // These draw only inside OnOverlay. Areas are in pixels from the bottom left.
    static void Box(Rect area, std::string_view text, Color color = {});

    // Nothing calls this yet.
    static void Draw(Rect area, const Texture& texture);

    // Draws like Box, and returns true in the frame in which it is clicked.
    static bool Button(Rect area, std::string_view text);
};
} // namespace engine
