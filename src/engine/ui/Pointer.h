#pragma once
#include "engine/math/Math.h"

namespace engine {
struct PointerEvent {
    int32_t finger = 0, button = 0;
    Vec2 position, delta, start;
}; // pixels; button 0: the first

// A component that also derives from one of these hears of the pointer.
struct TapHandler {
    virtual ~TapHandler() = default;

    virtual void OnPointerDown(const PointerEvent&) {}

    virtual void OnPointerUp(const PointerEvent&) {}

    virtual void OnPointerClick(const PointerEvent&) {}
};

struct DragHandler {
    virtual ~DragHandler() = default;

    virtual void OnBeginDrag(const PointerEvent&) {}

    virtual void OnDrag(const PointerEvent&) {}

    virtual void OnEndDrag(const PointerEvent&) {}
};
} // namespace engine
