#include "core/time/TimeScaleCurveForAnimation.h"

#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"

REGISTER(TimeScaleCurveForAnimation);

void TimeScaleCurveForAnimation::StopTimeScale()
{
    m_elapsedTime = -1;

    // A round has a time scale of its own, which both clients must change in the same frame.
    if (!SyncClock::current->m_enableSync)
        Time::SetTimeScale(1);
}

void TimeScaleCurveForAnimation::OnFrame()
{
    if (!IsBending())
        return;
    if (SyncClock::current->m_enableSync)
        return StopTimeScale();
    Time::SetTimeScale(curve.Evaluate(m_elapsedTime));
    const bool isStopped = FloatCompare::Equal(Time::timeScale(), 0); // then scaled time would never get to the end
    m_elapsedTime += isStopped ? Time::unscaledDeltaTime() : Time::deltaTime();
    if (curve.keys.empty() || FloatCompare::GreaterOrEqualTo(m_elapsedTime, curve.keys.back().time))
        StopTimeScale();
}

void TimeScaleCurveForAnimation::OnDisabled()
{
    if (IsBending())
        StopTimeScale();
}

bool TimeScaleCurveForAnimation::IsBending() const
{
    return FloatCompare::GreaterOrEqualTo(m_elapsedTime, 0);
}
