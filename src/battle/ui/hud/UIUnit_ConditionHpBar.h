#pragma once
#include "app/ui/UIBase.h"

// A health bar that changes its colour in two steps as it runs low.
class UIUnit_ConditionHpBar : public UIBase {
public:
    // Takes the thresholds from the mode's settings.
    void InitializeStepValue();

    // The value goes from 0 to 1.
    void SetValue(float value);
    float Value() const;

    int32_t GetStepIndex(float value) const;
    void SelectFillRectArea(int32_t index);
    void SetLastStepEffect(bool active);

    // Nothing calls this yet.
    engine::Slider* Slider() const;

    Ref<engine::Slider> m_slider;

    // One fill for each step.
    std::vector<Ref<RectTransform>> m_rectfillArea;
    Ref<SceneObject> m_step2Effect;
    Ref<Image> m_imgStep2Effect;

    // A step begins below its value. With 0 there is no such step.
    float m_stepValue1 = 0;
    float m_stepValue2 = 0;
    FIELDS_OF(UIUnit_ConditionHpBar, UIBase, m_slider, m_rectfillArea, m_step2Effect, m_imgStep2Effect, m_stepValue1,
              m_stepValue2)
};
