#pragma once
#include "engine/base/Event.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RectTransform.h"

namespace engine {
// Scrolls its content by dragging, with inertia, and by the mouse wheel under the pointer.
//
// Whatever reaches beyond the area's rectangle is neither drawn nor hit. Put a graphic on the area's object so that
// it can also be dragged by the gaps in its content.
struct ScrollArea : Component, DragHandler {
    // Moves inside the rectangle around it, which is the area's own or a viewport in between.
    Ref<RectTransform> content;
    bool horizontal = false;
    bool vertical = true;

    // Raised with the new Position whenever the content is scrolled, by the player or by code.
    Event<Vec2> scrolled;

    // Runs from 0 at the left or top to 1 at the right or bottom. It is 0 where the content fits.
    Vec2 Position() const;

    // Jumps to the position, clamped to the content, and ends any inertia.
    void SetPosition(Vec2 position);

    void OnDrag(const PointerEvent& event) override;
    void OnDisabled() override;

    FIELDS_OF(ScrollArea, Component, content, horizontal, vertical)

protected:
    void OnAttached() override;

    // How far the content is scrolled, in canvas units to the right and down.
    Vec2 Offset() const;

    // The largest possible offset.
    Vec2 Range() const;
    void SetOffset(Vec2 offset);

    // The speed at which the content coasts after a drag, in units per second.
    Vec2 m_speed;

private:
    friend struct internal::Ui;

    // Runs after each change of offset, before `scrolled`.
    virtual void OnMoved() {}

    // Measures the speed while a finger holds the content, and lets the content coast afterwards.
    void Roll(float dt);

    // Whether a finger holds the content.
    bool m_isHeld = false;

    // How far the finger has dragged the content in this frame.
    Vec2 m_moved;
};
} // namespace engine
