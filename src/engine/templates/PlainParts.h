#pragma once
// How the parts of plain templates look. Sizes are in units: the screen is 1920 wide and 1080 high.
#include "engine/math/Palette.h"
#include "engine/ui/UiInternal.h"

namespace engine::plain {
// Every part stands in a grid of small cells.
constexpr Vec2 Cell{120, 26};
constexpr Vec2 Gap{16, 12};

// The width of that many cells, with the gaps between them.
constexpr float WidthOfCells(int32_t cells)
{
    return cells * (Cell.x + Gap.x) - Gap.x;
}

// The height of that many cells, with the gaps between them.
constexpr float HeightOfCells(int32_t cells)
{
    return cells * (Cell.y + Gap.y) - Gap.y;
}

// The height of a text or a widget.
constexpr float PartHeight = 64;

// The padding inside a panel, a frame and a list's cell.
constexpr float Padding = 24;
constexpr float FramePadding = 16;
constexpr float CellPadding = 12;

constexpr Color FrameColor = palette::Night;
constexpr Color TrackColor = palette::Ink;
constexpr Color ButtonColor = palette::Blue;
constexpr Color QuietColor = palette::Raised;
constexpr Color CaptionColor = palette::Muted;
constexpr Color TextColor = palette::Paper;
constexpr Color Clear{1, 1, 1, 0};

// --- Objects and where they stand ---

// The object's component of that type, which is added when it is missing.
template <class T>
T& Need(SceneObject& object)
{
    return *object.GetOrAdd<T>().Get();
}

// Adds an empty child to an object of a template.
SceneObject& AddBelow(SceneObject& parent, std::string name);

// Distances from the edges of the parent's rectangle.
struct Insets {
    float left = 0;
    float right = 0;
    float top = 0;
    float bottom = 0;
};

// Stretches the object over its parent, less the insets.
void Cover(SceneObject& object, Insets insets = {});

// Stretches the object along its parent's top edge. Only the left and right insets count.
void CoverTop(SceneObject& object, float height, Insets insets = {});

// Gives the object a fixed size. `place` becomes both its anchor and its pivot.
void Pin(SceneObject& object, Vec2 place, Vec2 size, Vec2 offset = {});

// Sizes a child of a Layout. A child that stretches fills the width of its cells.
void SetSize(SceneObject& object, Vec2 size, bool stretches);

// Gives the object a coloured box whose corners have the radius `corner`.
Image& Paint(SceneObject& object, Color color, float corner = 8);

// Gives the object a label that doesn't wrap.
Text& Write(SceneObject& object, std::string text, float size, Color color = TextColor,
            Text::Align align = Text::Align::Left);

// Gives a box an outline, and a hard shadow that is `drop` high.
Image& Raise(Image& box, float drop = 6);

// Gives a label the display face, with an outline and a shadow that suit its size.
Text& Emphasise(Text& label);

// --- Parts ---

// What a part stands in, which decides its size.
enum class Place { Panel, Frame, Cell };

// Decides which parts share a row: a part of another kind begins a new one.
enum class Kind {
    Unseen,  // takes no room
    Words,   // a text, picture or bar
    Widget,  // a toggle, slider, field, or a button with a sign
    Button,  // a button with a caption
    Buttons, // a group of buttons, in a row of its own
    Frame,   // a component around its own parts
    Mark,    // a bare object, shown as its caption on a pill
    List,    // a ScrollArea or ScrollGrid
};

// The caption's last word that is not a number.
std::string_view LastWord(std::string_view caption);

// Whether a class is named like a piece of user interface, such as "UIPopup_Shop".
bool IsOfInterface(std::string_view type);

// Gives a part that holds no other parts the look and size that suit its components.
Kind Dress(SceneObject& part, const std::string& caption, Place place);

// Writes the caption into `label`. Captions such as "Plus" and "Next" become signs.
Kind DressButton(Button& button, const std::string& caption, Place place, SceneObject& label);

// Gives a list its background, its viewport and its content.
void DressList(ScrollArea& list);

// Puts a heading over a list that DressList has dressed.
void AddListCaption(ScrollArea& list, const std::string& caption);
} // namespace engine::plain
