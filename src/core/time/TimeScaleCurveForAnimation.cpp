#include "core/time/TimeScaleCurveForAnimation.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

REGISTER(TimeScaleCurveForAnimation);

void TimeScaleCurveForAnimation::StopTimeScale()
{
    m_elapsedTime = -1;
    Time::SetTimeScale(1);
}
void TimeScaleCurveForAnimation::OnFrame()
{
    if (FloatCompare::LessThan(m_elapsedTime, 0)) return;
    Time::SetTimeScale(curve.Evaluate(m_elapsedTime));
    m_elapsedTime += Time::deltaTime();
    if (curve.keys.empty() || FloatCompare::GreaterOrEqualTo(m_elapsedTime, curve.keys.back().time)) StopTimeScale();
}
