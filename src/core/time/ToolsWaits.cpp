#include "core/time/ToolsWaits.h"

#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"

#include <algorithm>

namespace Ombrine {
Routine Tools::WaitForRealSeconds(float time)
{
    time = std::max(time, 0.0f);
    if (SyncClock::current->m_enableSync) {
        const int64_t frames = int64_t{FloatConvert::RoundToInt(time / FixedTime)} + 1;
        const int64_t end = SyncClock::current->m_currentFrame + frames;
        while (SyncClock::current->m_enableSync && SyncClock::current->m_currentFrame < end)
            co_await NextFrame();
        co_return;
    }

    // The game's clock won't do here: a duel that begins meanwhile puts it back to 0.
    const double start = Clock::RealTime();
    while (FloatCompare::LessThan((Clock::RealTime() - start) * Time::BattleSpeed, time))
        co_await NextFrame();
}
} // namespace Ombrine
