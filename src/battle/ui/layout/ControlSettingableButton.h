#pragma once
#include "app/ui/UIBase.h"
#include "data/model/controls/IControlSettingable.h"
#include "engine/ui/RectTransform.h"

// Marks a control of the battle pad, so that the player's stored layout can place and size it.
class ControlSettingableButton : public UIBase, public IControlSettingable {
public:
    RectTransform* ThisRectTransform() const override { return thisTransform_canvas(); }

    // Is the control's own rectangle when the template names none for the style in use.
    RectTransform* TargetRectTransform() const override;

    ControlSettingType ControlType() const override { return m_controlType; }

    // Moves what lies in the rectangle of the other style into that of the style in use.
    void SetChildParentByPlatform();

    // Closes the gap that the guard button leaves while auto guard hides it.
    void SetCorrectPositionByAutoGuard();

private:
    ControlSettingType m_controlType{}; // which entry of the saved layout is this button's
    Ref<RectTransform> m_rectMobile;
    Ref<RectTransform> m_rectPc;
    bool m_isCorrectByAutoGuard = false; // with automatic guard on a phone, the button moves to the place below
    Vec2 m_correctPositionMobile;        // in the units of the canvas, from the anchor
    FIELDS_OF(ControlSettingableButton, UIBase, m_controlType, m_rectMobile, m_rectPc, m_isCorrectByAutoGuard,
              m_correctPositionMobile)
};
