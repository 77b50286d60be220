/*
 * Runs the base timer first, then reports its elapsed time, rounded to whole seconds, whenever
 * that number differs from the last one seen.
 */
#include "unused/battle/TimerAdvanced.h"

void TimerAdvanced::SetTimer(float time, EndOfTimer callback, ChangedSeconds changedCallback)
{
    m_changedCallBack = std::move(changedCallback);
    m_prevSecond = 0;
    Timer::SetTimer(time, std::move(callback));
}

void TimerAdvanced::Update()
{
    Timer::Update();
    const auto second = static_cast<int32_t>(std::lrint(GetFields().m_elapsedTime));
    if (std::exchange(m_prevSecond, second) == second)
        return;
    // Calls a copy, so a callback that sets the timer again doesn't replace the function while it
    // runs.
    if (const ChangedSeconds changed = m_changedCallBack)
        changed(second);
}
