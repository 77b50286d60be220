#pragma once
// What the sources of the UI toolkit share. Code outside the engine has no need of this header.
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

namespace engine::internal {
// While a pass exists, each rectangle is worked out once and then cached. So nothing may change a rectangle, and no
// code of the game may run, until the pass ends. Nested passes count as one.
struct LayoutPass {
    LayoutPass();
    ~LayoutPass();
    LayoutPass(const LayoutPass&) = delete;

    // The number of the present pass. A cache that bears another number is stale.
    static uint64_t current;
};

// A running graphic on the screen, visible or not, with what hit testing needs to know.
struct PlacedGraphic : DrawnGraphic {
    bool receivesTaps = true;

    // Graphics are sorted by the rank of their front layer, then by sorting order. Higher ones are drawn later.
    int32_t front = 0;
    int32_t order = 0;

    // The place in the order of the tree, which decides among equals.
    size_t place = 0;

    // Whether the point, in pixels, lies inside both the graphic and its clip rectangle.
    bool Covers(Vec2 point) const;
};

Rect BoundingRect(const std::array<Vec2, 4>& corners);

// Has no width or no height when the rectangles don't overlap.
Rect Intersection(const Rect& a, const Rect& b);

// The toolkit's inner workings. They stand in one struct so that each class of the toolkit needs only one friend.
struct Ui {
    using Parts = RectTransform::Parts;

    // --- Rectangles (RectTransform.cpp) ---

    // The UI components on the same object. Adds the object's RectTransform when it has none.
    static Parts& PartsBeside(Component& part);

    static const Parts& PartsOf(const RectTransform& rect) { return rect.m_parts; }

    // Returns null when the object has no RectTransform.
    static RectTransform* RectOf(const Transform& transform);

    // Throws MissingObject when the object has no RectTransform.
    static RectTransform& NeedRect(const Transform& transform);

    // The rectangle of the nearest ancestor that has one, or null.
    static const RectTransform* RectAbove(const Transform& transform);

    // The local position, rotation and scale, with a single look at the layout.
    static Pose PoseOf(const Transform& transform);

    // Works out the size and place. Needs a LayoutPass.
    static const RectTransform::Solved& Solve(const RectTransform& rect);

    // Whether the parent's Layout places the rectangle.
    static bool IsArranged(const RectTransform& rect);

    // The offset of the top left corner from the pivot. Needs a LayoutPass.
    static Vec2 TopLeft(const RectTransform& rect);

    // --- Layouts (Layout.cpp); all of these need a LayoutPass ---

    // Places the children of the object's Layout and returns the size that they need. A width of 0 sets no limit.
    static Vec2 Arrange(const RectTransform& rect, float width);

    // The size that a child of a Layout needs when it is given that width.
    static Vec2 NeededSize(const RectTransform& child, float width);
    static void SetSlot(const RectTransform& child, Vec2 corner, Vec2 size);

    // --- Canvases (Canvas.cpp) ---

    // The outermost canvas on or above the object, or null.
    static Canvas* RootCanvas(const Transform& transform);

    // Whether the rectangle is that of a root canvas which doesn't stand in the world.
    static bool FillsScreen(const RectTransform& rect);

    // Returns null when the canvas's world positions are pixels.
    static const Camera* CameraOf(const Canvas* root);
    static double PixelsPerUnit(const Canvas& root);

    // Includes the scale of the object and of those between it and the root canvas.
    static float PixelsPerUnit(const RectTransform& rect);

    // Replaces `found` with the graphics of all canvases, from back to front.
    static void Collect(std::vector<PlacedGraphic>& found);

    // Tints or hides a graphic for the present LayoutPass.
    static void Shade(const Graphic* graphic, Color color, bool isHidden = false);

    // Returns null when no widget has shaded the graphic in the present LayoutPass.
    static const Graphic::Shade* ShadeOf(const Graphic& graphic);

    // The bounding rectangle on the screen, in pixels.
    static Rect AreaOf(const RectTransform& rect);

    // --- The pointer (Pointer.cpp) ---

    // The object of the topmost graphic that receives taps at the point, or null.
    static Transform* Hit(Vec2 point);

    // For OnPointerClick: whether the click is the second of a double click.
    static bool IsDoubleClick();

    // For whoever scrolls: he sees what comes up, so nothing there is new to him when he clicks.
    static void ForgetLastClick();

    // Whether a finger went down on the object, and its tap will count unless it moves away.
    static bool IsPressed(const SceneObject& object);

    // Whether a finger drags the object, or will as soon as it moves.
    static bool IsHeld(const SceneObject& object);

    // --- Widgets (Widget.cpp) ---

    // Whether the component is running and every CanvasGroup around it is interactable.
    static bool IsUsable(const Component& part);

    // Tints the faces of widgets and hides the marks of toggles that are off, for the present LayoutPass.
    static void ShadeWidgets();

    // Whether the widget and what lies below it are drawn as disabled.
    static bool IsFaded(const Widget& widget, bool groupsAllow);

    // Lets every running widget update its label or fill.
    static void ShowValues();

    // Returns `label`. For a running widget without one, the first Text below is taken, or one is made.
    static Text* LabelOf(const Widget& widget, Ref<Text>& label);

    // --- Text fields (TextField.cpp) ---

    // Returns nothing when no field has the focus.
    static std::optional<Rect> TypingArea();

    // Hands this frame's keys and typed text to the field that has the focus.
    static void EditText();

    // Submits the field that has the focus, unless it is the object that was tapped.
    static void LeaveTextField(const SceneObject* tapped);

    // Whether the label shows a text that is marked as a whole. The caret then stands behind it.
    static bool IsMarked(const Text& label);

    // --- Scrolling (ScrollArea.cpp, ScrollGrid.cpp) ---

    // Returns false when all of the content is in sight.
    static bool CanScroll(const ScrollArea& area);

    // Returns the list around a widget that the player can scroll up and down, or null.
    static ScrollArea* ListAround(const Transform& widget);

    // Whether the list runs on so fast after a drag that a tap only stops it.
    static bool IsRolling(const ScrollArea& area);

    // Hands this frame's wheel movement to the innermost area under the pointer that can scroll.
    static void TurnWheel();

    // Advances the area's inertia by one frame.
    static void Roll(ScrollArea& area);

    // Lays out the grids whose size has changed, and scrolls back the areas whose content has shrunk.
    static void ShowCells();

    // Tells the grid above a cell that the cell was tapped.
    static void Choose(SceneObject& cell);

    // --- Labels (Text.cpp) ---

    // Raises `rebuilt` on every running label that has changed.
    static void RaiseRebuilt();

    // Whether the label has changed since the last call.
    static bool IsRebuilt(Text& label);

    // The label's text, shaped as it is now. The layout holds until the label changes.
    static TextLayout& LayoutOf(const Text& label);

    // The lines by which the label is measured: in this width, and at the label's full size. They hold until the next
    // call.
    static std::span<const TextLayout::Line> LinesOf(const Text& label, float width);

    // The lines as they are drawn in a rectangle of that size, where a long text is made smaller. They hold until the
    // next call.
    static TextLayout::FittedLines FitLines(const Text& label, Vec2 room);

    // Shows what a player typed: in one line, and with anything that looks like a tag left as it is. When the line is
    // too long, the part around the caret is shown, which is named by its place in bytes.
    static void ShowTyped(Text& label, const std::string& text, size_t caret);

    // --- Pictures ---

    // Notes the "atlas/sprite" that the image asks for when it is enabled.
    static void AwaitSprite(Image& image, std::string sprite) { image.missing = std::move(sprite); }

    // The name on the placeholder box that is drawn while the graphic has no picture.
    static std::string& StandInOf(Graphic& graphic) { return graphic.missing; }
};

// Gives a template's image the sprite "atlas/sprite" although the atlas is not loaded yet.
// The image asks for the atlas when it is first shown.
void AwaitSprite(Image& image, std::string sprite);
} // namespace engine::internal
