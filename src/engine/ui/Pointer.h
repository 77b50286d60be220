#pragma once
#include "engine/math/Math.h"

// How touches and the mouse reach the user interface.
//
// Pointer events are delivered at the start of a frame. The pointer hits the topmost running graphic that receives
// taps. From that graphic upwards, the nearest object with a running TapHandler gets the tap, and the nearest with a
// running DragHandler gets the drag. Every such component on that object is called, in component order.
// While a list rolls fast, a tap in it only stops the list, and nothing else hears of it.
// An object with a disabled Collider is passed over, which is a way to lock a button without changing its look.
namespace engine {
// One finger, or the mouse, at one moment. Positions are pixels from the bottom left of the screen.
struct PointerEvent {
    int32_t finger = 0;
    int32_t button = 0; // always the primary button, because no other reaches the interface
    Vec2 position;

    // The movement since the last frame.
    Vec2 delta;

    // Where the finger went down.
    Vec2 start;
};

// A component that also derives from this class is told of taps on its object and below.
struct TapHandler {
    virtual ~TapHandler() = default;

    virtual void OnPointerDown(const PointerEvent&) {}

    // Goes to the object that got OnPointerDown, wherever the finger is now, and also when the touch is cancelled.
    virtual void OnPointerUp(const PointerEvent&) {}

    // Follows OnPointerUp when the finger went up over the same object and no other object took a drag.
    // A ScrollArea with nothing to scroll doesn't count as taking the drag. Where a click was in the last 10 seconds,
    // this doesn't follow if the finger went down on what had come up or been uncovered less than 0.4 seconds before.
    // For a Button that isFinal, it is a whole second.
    virtual void OnPointerClick(const PointerEvent&) {}
};

// A component that also derives from this class is told of drags that start on its object or below.
struct DragHandler {
    virtual ~DragHandler() = default;

    // Runs when the finger is 10 pixels from where it went down. The first OnDrag follows at once.
    virtual void OnBeginDrag(const PointerEvent&) {}

    // Runs in every frame in which the finger moves.
    virtual void OnDrag(const PointerEvent&) {}

    // Runs when the finger goes up or the touch is cancelled, after OnPointerUp and OnPointerClick.
    virtual void OnEndDrag(const PointerEvent&) {}
};

// Whether the player has clicked on any widget in this frame.
bool HasClicked();
} // namespace engine
