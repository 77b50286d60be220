#pragma once
#include "app/ui/UIBase.h"

class Character;

// A fighter's rage, in five segments that light up when they are full.
class UIUnit_PowerGauge : public UIBase {
public:
    // The number of segments.
    static constexpr int32_t MaxRagePointCount = 5;

    void SetData(const Character* character);

    // `value` is in rage points, not a share of the gauge.
    void SetPowerGauge(float value);

    void InnerUpdateUI();

    // Returns null for a segment without an effect.
    SceneObject* GetEffect(int32_t index) const;
    void SetGaugeImage(int32_t index);

    void OnLateFrame() override;

    // The number of full segments, or -1 before the first update.
    int32_t m_gaugeCount = -1;

    // Each list has an entry for each segment.
    std::vector<Ref<Slider>> m_sliderGroup;
    std::vector<Ref<SceneObject>> m_objEffect;
    std::vector<Ref<Image>> m_imgGauges;
    Ref<Sprite> m_normalGaugeSprite;
    Ref<Sprite> m_maxModeGaugeSprite;

    // The segments are tinted with these as well, so that a gauge needs no sprites.
    Color m_normalGaugeColor;
    Color m_maxModeGaugeColor;
    FIELDS_OF(UIUnit_PowerGauge, UIBase, m_sliderGroup, m_objEffect, m_imgGauges, m_normalGaugeSprite,
              m_maxModeGaugeSprite, m_normalGaugeColor, m_maxModeGaugeColor)

private:
    bool CheckMaxMode() const;

    Ref<const Character> m_fighter;
    float m_maxRagePoint = 0;
    float m_currentRagePoint = 0;
    bool m_isMaxMode = false;
};
