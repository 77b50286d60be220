#include "battle/ui/hud/GaugeTrail.h"

#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"

REGISTER(GaugeTrail);

void GaugeTrail::OnLateFrame()
{
    const float value = m_gauge->Current();
    m_sinceLoss = value < m_lastValue ? 0 : m_sinceLoss + Clock::UnscaledDelta();
    m_lastValue = value;
    const float shrunk = m_sinceLoss > m_delay ? m_speed * Clock::UnscaledDelta() : 0;
    m_fill->fillAmount = std::max(m_fill->fillAmount - shrunk, value);
}

void GaugeTrail::CatchUp()
{
    m_lastValue = m_gauge->Current();
    m_fill->fillAmount = m_lastValue;
}
