#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"

#include <array>
#include <optional>
#include <vector>

namespace engine {
namespace internal {
struct Pose;
struct Ui;
} // namespace internal

// The rectangle of a UI object, in canvas units with y up. The object's first UI component adds it.
//
// Layout is worked out when it is asked for, so a size that was just set reads back at once. The object's Transform
// follows the rectangle, and setting the Transform's local position moves the rectangle.
struct RectTransform : Component {
    // The anchors are fractions of the parent's rectangle, from (0, 0) at its bottom left to (1, 1).
    // Where the two differ, the rectangle stretches with its parent.
    Vec2 anchorMin{0.5f, 0.5f};
    Vec2 anchorMax{0.5f, 0.5f};

    // The point around which the object turns and scales, as a fraction of its own rectangle.
    Vec2 pivot{0.5f, 0.5f};

    // The offset of the pivot from its place between the anchors.
    Vec2 position;

    // Added to the distance between the anchors. Where the anchors coincide, this is the whole size.
    Vec2 size{100, 100};

    // The minimum size, which holds even when code asks for less.
    Vec2 least;

    // The size that results from anchors, `size`, `least` and any Layout. It is always up to date.
    Vec2 LaidOutSize() const;

    // These change `size` so that the whole rectangle gets the given extent, whatever the anchors are.
    void SetWidth(float width);
    void SetHeight(float height);

    // The corners come in the order bottom left, top left, top right, bottom right.
    std::array<Vec3, 4> WorldCorners() const;
    Bounds WorldBounds() const;

    // Converts a point in pixels to local units from the pivot. Below a canvas that fills the screen, `camera` is
    // ignored. Returns nothing when the rectangle is seen edge-on or lies behind the camera.
    std::optional<Vec2> FromScreen(Vec2 point, const Camera* camera) const;

    FIELDS_OF(RectTransform, Component, anchorMin, anchorMax, pivot, position, size, least)

private:
    friend struct internal::Ui;

    // The other UI components of the object, kept here so that layout and drawing need no search.
    struct Parts {
        Ref<Canvas> canvas;
        Ref<CanvasGroup> group;
        Ref<Layout> layout;
        Ref<Text> text;
        Ref<ScrollArea> scrollArea;
        Ref<Widget> widget;
        std::vector<Ref<Graphic>> graphics;
    };

    // The cached result of layout. Like the other caches, it holds only in the LayoutPass whose number is `pass`.
    struct Solved {
        uint64_t pass = 0;
        Vec2 size;

        // The pivot's offset from the parent's pivot.
        Vec2 place;
    };

    // The cached place that the parent's Layout gave this rectangle.
    struct Slot {
        uint64_t pass = 0;
        Vec2 corner; // top left, y down
        Vec2 size;
    };

    // The cached size of the content of this object's own Layout, when arranged at `width`.
    struct Arranged {
        uint64_t pass = 0;
        float width = 0;
        Vec2 size;
    };

    void OnAttached() override;
    static Ref<RectTransform> On(const Transform& transform);

    // The pose is relative to the parent.
    static internal::Pose PoseOf(const Transform& transform);

    Parts m_parts;
    mutable Solved m_solved;
    mutable Slot m_slot;
    mutable Arranged m_arranged;
};

// Places the active children of its object one after the other.
//
// A child keeps its own size, or fills its place in the directions in which its anchors stretch. A text is as high as
// its lines. A child without width or height takes no room.
struct Layout : Component {
    enum class Kind {
        // Runs from left to right and wraps where the width ends. Each line is centred.
        Row,
        // Runs from top to bottom.
        Column,
        // Gives each child as many cells as it needs, at the next free place. Cells widen to fill the width.
        Grid,
    };

    Kind kind = Kind::Column;

    // Only a grid uses this. A width or height of 0 stands for that of the largest child.
    Vec2 cellSize;
    Vec2 spacing;      // between two children, across and down, in canvas units
    float padding = 0; // between the children and the object's edges, in canvas units

    // Lets the object's own rectangle grow with the content.
    bool fit = false;

    FIELDS_OF(Layout, Component, kind, cellSize, spacing, padding, fit)

private:
    void OnAttached() override;
};
NAMES(Layout::Kind, Row, Column, Grid)
} // namespace engine
