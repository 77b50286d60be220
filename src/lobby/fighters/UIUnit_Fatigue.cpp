#include "lobby/fighters/UIUnit_Fatigue.h"

#include "core/text/Format.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

REGISTER(UIUnit_FighterFatigueGauge);
REGISTER(UIUnit_Fatigue);

void UIUnit_FighterFatigueGauge::SetData(float topRatio, float bottomRatio)
{
    m_slidersTop->Set(topRatio);
    m_slidersBottom->Set(bottomRatio);
}

void UIUnit_Fatigue::SetData(float topRatio, float bottomRatio, int32_t value, int32_t maximum)
{
    m_sliderTop->Set(topRatio);
    m_sliderBottom->Set(bottomRatio);
    m_txValue->text = core::FormatForPlayer("{0}/{1}", value, maximum);
}

void UIUnit_Fatigue::SetData(float topRatio, float bottomRatio, int32_t value, int32_t maximum, bool locked)
{
    SetData(topRatio, bottomRatio, value, maximum);
    const float grey = locked ? 77 / 255.0f : 1;
    m_txValue->color = {grey, grey, grey, 1};
}
