#pragma once
#include "engine/math/Math.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

// What the display draws of the interface.
namespace engine::internal {
// One visible graphic on the screen.
struct DrawnGraphic {
    Graphic* graphic = nullptr;

    // In pixels from the bottom left, in the order of WorldCorners.
    std::array<Vec2, 4> corners;

    // What the scroll areas around the graphic leave visible.
    Rect clip;

    // The graphic's colour, times its widget's colour and the alpha of its groups.
    Color tint;

    float scale = 1; // pixels per unit

    // The innermost running scroll area that the graphic lies in, or null.
    const ScrollArea* scrollArea = nullptr;
};

// Lists the visible graphics from back to front.
void CollectGraphics(std::vector<DrawnGraphic>& drawn);

// The area of the text field that is being edited, in pixels.
std::optional<Rect> TypingArea();
} // namespace engine::internal
