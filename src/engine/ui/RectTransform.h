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

// Placement on a canvas. Every UI object has one: its first UI component brings it.
struct RectTransform : Component {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f}, pivot{0.5f, 0.5f}; // parts of the parent's rectangle
    Vec2 position;            // of the pivot, from its place between the anchors
    Vec2 size{100, 100};      // beyond the anchors: all of it where they coincide
    Vec2 least;               // what it keeps when code makes it smaller
    Vec2 LaidOutSize() const; // right at once, whatever was changed before
    void SetWidth(float width);
    void SetHeight(float height);
    std::array<Vec3, 4> WorldCorners() const; // bottom left, top left, top right, bottom right
    Bounds WorldBounds() const;
    std::optional<Vec2> FromScreen(Vec2 point, const Camera* camera) const; // to a local point

    FIELDS_OF(RectTransform, Component, anchorMin, anchorMax, pivot, position, size, least)

private:
    friend struct internal::Ui;
    void OnAttached() override;
    static Ref<RectTransform> On(const Transform& transform);
    static internal::Pose PoseOf(const Transform& transform); // in its parent

    // The UI components on its object: found without a search.
    struct Parts {
        Ref<Canvas> canvas;
        Ref<CanvasGroup> group;
        Ref<Layout> layout;
        Ref<Text> text;
        Ref<ScrollArea> scrollArea;
        Ref<Widget> widget;
        std::vector<Ref<Graphic>> graphics;
    };

    Parts m_parts;

    // What was worked out, and the moment for which it holds: see ui/Ui.h.
    struct Solved {
        uint64_t moment = 0;
        Vec2 size, place;
    }; // place: of the pivot, from the parent's pivot

    struct Slot {
        uint64_t moment = 0;
        Vec2 corner, size;
    }; // in the parent's Layout; corner: top left, y down

    struct Arranged {
        uint64_t moment = 0;
        float width = 0;
        Vec2 size;
    }; // its own Layout, and the size of what is in it

    mutable Solved m_solved;
    mutable Slot m_slot;
    mutable Arranged m_arranged;
};

// Places the active children of its object one after the other. A child keeps its own size, or fills its place across
// where its anchors stretch; a text is as high as its lines. What has no size takes no room.
struct Layout : Component {
    enum class Kind {
        Row,
        Column,
        Grid
    } kind = Kind::Column; // a Row breaks where the width ends, each line in the middle
    Vec2 cellSize,
        spacing; // Grid: cells widen to fill the width; a child takes as many as it needs, at the next free place
    float padding = 0;
    bool fit = false; // its own rectangle grows with the content

    FIELDS_OF(Layout, Component, kind, cellSize, spacing, padding, fit)

private:
    void OnAttached() override;
};
NAMES(Layout::Kind, Row, Column, Grid)
} // namespace engine
