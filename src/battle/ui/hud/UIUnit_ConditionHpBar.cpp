#include "battle/ui/hud/UIUnit_ConditionHpBar.h"

#include "core/ids/tables.h"
#include "core/scene/EngineExts.h"
#include "data/tables/battle/GameInfoModeTable.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"

REGISTER(UIUnit_ConditionHpBar);

void UIUnit_ConditionHpBar::InitializeStepValue()
{
    m_stepValue1 = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::ChangeHPUIStep1_Value);
    m_stepValue2 = TableData::GameInfoModeTable::GetFloat(GameInfoModeType::ChangeHPUIStep2_Value);
}

float UIUnit_ConditionHpBar::Value() const
{
    return m_slider ? m_slider->Current() : 0;
}

void UIUnit_ConditionHpBar::SetValue(float value)
{
    if (!m_slider)
        return;
    const int32_t step = GetStepIndex(value);
    SelectFillRectArea(step);
    SetLastStepEffect(step == 2 && value > 0);
    m_slider->Set(value);
    if (m_imgStep2Effect && m_imgStep2Effect->isFilled)
        m_imgStep2Effect->fillAmount = value;
}

int32_t UIUnit_ConditionHpBar::GetStepIndex(float value) const
{
    if (m_stepValue2 > 0 && value < m_stepValue2 && m_rectfillArea.size() >= 3)
        return 2;
    return m_stepValue1 > 0 && value < m_stepValue1 && m_rectfillArea.size() >= 2 ? 1 : 0;
}

void UIUnit_ConditionHpBar::SelectFillRectArea(int32_t index)
{
    if (!m_slider || index < 0 || index >= std::ssize(m_rectfillArea) || m_slider->fill == m_rectfillArea[index])
        return;
    EngineExts::SafeSetActive(m_rectfillArea, false);
    EngineExts::SafeSetActive(m_rectfillArea[index], true);
    m_slider->fill = m_rectfillArea[index];
}

void UIUnit_ConditionHpBar::SetLastStepEffect(bool active)
{
    EngineExts::SafeSetActive(m_step2Effect, active);
}

// --- Nothing calls these yet ---

Slider* UIUnit_ConditionHpBar::Slider() const
{
    return m_slider;
}
