/*
 * Polls a clock until it reaches a target reading; the subclasses only choose the clock.
 */
#include "unused/core/ToolsWaits.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "core/time/ToolsWaits.h"

namespace Ombrine {
bool Tools::InternalWaitForSeconds::IsDone()
{
    if (m_state == State::Idle) {
        // Set at the first poll, not at construction: 2 seconds first polled at 10 end at 12.
        m_target = GetTime() + m_seconds;
        m_state = State::Waiting;
    }
    // An interrupted wait skips this test and ends at once.
    if (m_state == State::Waiting && FloatCompare::GreaterThan(m_target - GetTime(), 0))
        return false;
    Reset();
    return true;
}

double Tools::WaitForSeconds::GetTime() const
{
    return Clock::Time();
}

double Tools::WaitForUnscaledSeconds::GetTime() const
{
    return Clock::UnscaledTime();
}
} // namespace Ombrine
