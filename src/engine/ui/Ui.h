#pragma once
// What the sources of the UI toolkit share.
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "engine/ui/Widget.h"

namespace engine::internal {
// While one exists, nothing changes: each rectangle is worked out once, in this moment. Nobody else's code runs
// meanwhile.
struct Still {
    Still();
    ~Still();
    Still(const Still&) = delete;
    static uint64_t moment;
};

// A running graphic on the screen, seen or not, with what the pointer needs to know.
struct PlacedGraphic : DrawnGraphic {
    bool receivesTaps = true;
    int32_t front = 0, order = 0; // what is drawn later has the higher ones
    bool Covers(Vec2 point) const;
};

Rect Around(const std::array<Vec2, 4>& corners); // the smallest upright one that holds them (Canvas.cpp)
Rect Common(const Rect& a, const Rect& b);       // without width or height where they don't meet

// Reaches what the classes of the toolkit keep to themselves.
struct Ui {
    using Parts = RectTransform::Parts;
    // RectTransform.cpp
    static Parts& PartsBeside(Component& part);                 // makes the object's rectangle if there is none
    static RectTransform* RectOf(const Transform& transform);   // null for what is no UI object
    static RectTransform& NeedRect(const Transform& transform); // throws MissingObject
    static Pose PoseOf(const Transform& transform);             // in its parent, asked for once

    static const Parts& PartsOf(const RectTransform& rect) { return rect.m_parts; }

    static const RectTransform* RectAbove(const Transform& transform);
    static const RectTransform::Solved& Solve(const RectTransform& rect);
    static bool IsArranged(const RectTransform& rect); // by a Layout
    static Vec2 TopLeft(const RectTransform& rect);    // from its pivot
    // Layout.cpp
    static Vec2 Arrange(const RectTransform& rect,
                        float width); // places the children; 0: as wide as they are. What they need
    static Vec2 Needs(const RectTransform& child, float width);
    static void SetSlot(const RectTransform& child, Vec2 corner, Vec2 size);

    // Canvas.cpp
    static Canvas* RootCanvas(const Transform& transform);
    static bool FillsScreen(const RectTransform& rect); // a canvas of its own that is no part of the world
    static const Camera* CameraOf(const Canvas* root);  // null: its world is the screen
    static double PixelsPerUnit(const Canvas& root);
    static float PixelsPerUnit(const RectTransform& rect);  // its own scale included
    static void Collect(std::vector<PlacedGraphic>& found); // back to front
    static void Shade(const Graphic* graphic, Color color, bool isHidden = false);
    static const Graphic::Shade* ShadeOf(const Graphic& graphic); // null: none
    static Rect AreaOf(const RectTransform& rect);                // on the screen, in pixels
    // Pointer.cpp
    static Transform* Hit(Vec2 point); // the topmost that receives taps
    static bool IsPressed(const SceneObject& object);
    static bool IsHeld(const SceneObject& object); // a finger on it drags it, or would

    // Widget.cpp
    static bool IsUsable(const Component& part); // it runs, and the groups around it allow it
    static void ShadeWidgets();                  // gives faces and marks their colours for this moment
    static bool IsFaded(const Widget& widget, bool groupsAllow);
    static void ShowValues();
    static Text* LabelOf(const Widget& widget, Ref<Text>& label);
    static void SetLabel(Widget& widget, Text* label);
    // TextField.cpp
    static std::optional<Typing> TypingInto();
    static void EditText();
    static void LeaveTextField(const SceneObject* tapped);
    // ScrollArea.cpp, ScrollGrid.cpp
    static bool CanScroll(const ScrollArea& area); // false: all of it is in sight
    static void TurnWheel();
    static void Roll(ScrollArea& area);

    static bool& IsPage(ScrollArea& area) { return area.isPage; }

    static float BesideOf(const ScrollArea& area)
    {
        return area.isPage ? 16.0f : 0.0f;
    } // where its bar stands, in units

    static void ShowCells();
    static void Choose(SceneObject& cell);
    // Text.cpp
    static void RaiseRebuilt();
    static bool IsRebuilt(Text& label); // since it was last asked
    static bool IsPlain(const Text& text);
    static void ShowTyped(Text& label, const std::string& text,
                          int32_t caret); // in one line, with all that looks like tags

    static size_t CaretOf(const Text& text) { return text.m_caret; }

    // Graphic.cpp
    static void AwaitSprite(Image& image, std::string sprite) { image.missing = std::move(sprite); }

    static std::string& StandInOf(Graphic& graphic) { return graphic.missing; } // drawn as a box with that name

    static float& CornerOf(Image& image) { return image.corner; }
};

// Gives a template's image the sprite "atlas/sprite" although the atlas is not loaded yet.
// The image asks for the atlas when it is first shown.
void AwaitSprite(Image& image, std::string sprite);

// The corner radius of an image's box, in units. It is 8 until a plain template makes a pill of the box.
float& CornerOf(Image& image);

// Names the label in which a slider, drop-down or text field shows its value.
// Without one, drop-downs and text fields take the first text below them.
void ShowValueIn(Widget& widget, Text* label);
} // namespace engine::internal
