#pragma once
#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

#include <optional>

// Lets the player drag its object anywhere but to the very edge. A new screen size puts the object back. No template
// has this component yet.
class UIDragger : public Component, public DragHandler {
public:
    void OnStarted() override;
    void OnFrame() override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;

    FIELDS_OF(UIDragger, Component)

private:
    std::optional<Vec2> OnCanvas(Vec2 screenPoint) const;

    Ref<Canvas> m_canvas;

    // The way from the finger to the object, in the world.
    Vec3 _offset;
    Vec2 _origin;
    Vec2 _screen; // pixels
};
