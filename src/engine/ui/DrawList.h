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

// A piece of a line that has one look. Lengths are in units.
struct TextRun {
    std::string text;
    float x = 0; // from the line's start
    float size = 0;
    float width = 0;
    std::optional<Color> color;
    bool bold = false;
};

struct TextLine {
    std::vector<TextRun> runs;
    float width = 0;
    float height = 0;

    // A caption is a small grey first line. With one, the lines begin at the top of the label's rectangle;
    // without, they stand in the middle of its height.
    bool isCaption = false;
};

// Breaks a label's text into the lines that are shown in this width.
std::vector<TextLine> LayOutText(const Text& text, float width);

// The text field that is being edited.
struct Typing {
    // Whether the field takes text from an input method.
    bool composes = true;

    Rect area; // pixels
};

std::optional<Typing> TypingInto();
} // namespace engine::internal
