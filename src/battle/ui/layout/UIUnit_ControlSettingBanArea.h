#pragma once
#include "app/ui/UIBase.h"
#include "battle/ui/layout/IControlSettingArea.h"
#include "engine/scene/Child.h"
#include "engine/ui/RectTransform.h"

// A region of the screen that is kept free of controls, such as that of the HUD.
class UIUnit_ControlSettingBanArea : public UIBase, public IControlSettingArea {
public:
    RectTransform* TargetRectTransform() const override { return m_rectArea; }

    bool IsAllowPlace(const IControlSettingable* other) const override;

private:
    Child<RectTransform> m_rectArea;
    FIELDS_OF(UIUnit_ControlSettingBanArea, UIBase, m_rectArea)
};
