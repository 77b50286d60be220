#include "battle/ui/hud/UIUnit_PowerGauge.h"

#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/entities/fighter/Character.h"
#include "core/math/FloatCompare.h"
#include "core/scene/CanvasExts.h"
#include "core/scene/EngineExts.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"

REGISTER(UIUnit_PowerGauge);

void UIUnit_PowerGauge::SetData(const Character* character)
{
    if (!character)
        return;
    if (const CharacterBattleController* battle = character->BattleController()) {
        m_currentRagePoint = float(battle->CurrentRagePoint());
        m_maxRagePoint = float(battle->RagePointMax());
    }
    m_fighter = character;
    InnerUpdateUI();
}

void UIUnit_PowerGauge::SetPowerGauge(float value)
{
    m_currentRagePoint = value;
    InnerUpdateUI();
}

void UIUnit_PowerGauge::InnerUpdateUI()
{
    const float perSegment = std::trunc(m_maxRagePoint / MaxRagePointCount);
    m_gaugeCount = perSegment > 0 ? ToInt32(m_currentRagePoint / perSegment) : 0;
    const float rest = perSegment > 0 ? std::fmod(m_currentRagePoint, perSegment) / perSegment : 0;
    for (int32_t i = 0; i < std::ssize(m_sliderGroup); ++i) {
        const bool isFull = i < m_gaugeCount;
        const float partialFill = i == m_gaugeCount ? rest : 0;
        EngineExts::SafeSetActive(GetEffect(i), isFull);
        SetGaugeImage(i);
        CanvasExts::SafeSetSliderValue(m_sliderGroup[i], isFull ? 1 : partialFill);
    }
    m_isMaxMode = CheckMaxMode();
}

SceneObject* UIUnit_PowerGauge::GetEffect(int32_t index) const
{
    return index >= 0 && index < std::ssize(m_objEffect) ? m_objEffect[index].Get() : nullptr;
}

void UIUnit_PowerGauge::SetGaugeImage(int32_t index)
{
    if (index < 0 || index >= std::ssize(m_imgGauges) || !m_imgGauges[index])
        return;
    const bool isMaxMode = CheckMaxMode();
    m_imgGauges[index]->sprite = isMaxMode ? m_maxModeGaugeSprite : m_normalGaugeSprite;
    m_imgGauges[index]->color = isMaxMode ? m_maxModeGaugeColor : m_normalGaugeColor;
}

bool UIUnit_PowerGauge::CheckMaxMode() const
{
    return m_fighter && m_fighter->CheckMaxMode();
}

void UIUnit_PowerGauge::OnLateFrame()
{
    if (CheckMaxMode() != m_isMaxMode)
        InnerUpdateUI();
}
