#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/controls.h"
#include "engine/math/Math.h"
#include "engine/ui/Pointer.h"

// The stick on the screen. Its knob follows the finger's movement, not the finger's place.
class UIJoystick : public UIBase, public TapHandler, public DragHandler {
public:
    // The centre of the pad, in the world.
    Vec3 JoyPadPos() const;

    // Tests the knob's own position, not its offset from the centre.
    bool IsInput(float limitX, float limitY) const;

    void OnPointerDown(const PointerEvent&) override;
    void OnPointerUp(const PointerEvent&) override;
    void OnDrag(const PointerEvent& event) override;

    // Releases the stick and puts the knob back to the centre. A finger that is still down goes on from there.
    virtual void Reset();

    // A release resets the stick. A press does nothing.
    virtual void OnPress(bool pressed);

    void OnStarted() override { Reset(); }

    // A hidden stick doesn't hear that the finger lifts.
    void OnDisabled() override { Reset(); }

    JoystickDragType m_dragType = JoystickDragType::All; // the axes along which the knob moves

    // How far the knob can get from the centre, in world units.
    float m_maxDistance = 5;

    // The world units that the knob moves for each pixel.
    float m_dragSpeed = 0.1f;

    Ref<RectTransform> m_Joypad;
    Ref<RectTransform> m_Joggle;

    // The knob's offset from the centre. It is zero while the stick is released.
    Vec2 DirJoggle;

    // The knob's position in the world, which follows from the offset. It is zero while the stick is released.
    Vec2 padPosition;

    FIELDS_OF(UIJoystick, UIBase, m_dragType, m_maxDistance, m_dragSpeed, m_Joypad, m_Joggle)
};
