#include "core/time/TimeScaler.h"

#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "core/time/ToolsWaits.h"
#include "engine/system/Application.h"

namespace {
struct Data {
    uint32_t index;
    float duration;
    double startTime;
    int32_t startFrame, durationFrame;
    std::function<void()> ended;

    // In a duel by its frames, so that both sides see the same. Each round counts from 0: what was asked for before is
    // over.
    bool IsEnded() const
    {
        const SyncClock& duel = *SyncClock::current;
        const int32_t passed = duel.m_currentFrame - startFrame;
        if (duel.m_enableSync)
            return passed < 0 || passed >= durationFrame;
        return FloatCompare::GreaterOrEqualTo(Time::realtimeSinceStartup() - startTime, duration);
    }
};

std::vector<Data> s_datas;
uint32_t s_uid = 0;
const bool s_resetsTimeScaler = OnReset([] { s_datas.clear(); });
} // namespace

uint32_t TimeScaler::StartScale(float scale, float duration, std::function<void()> ended)
{
    const SyncClock& duel = *SyncClock::current;
    if (duel.m_enableSync && FloatCompare::LessOrEqualTo(scale, 0))
        scale = 1; // a duel's clock never stops
    const int32_t frames = ToInt32(std::nearbyint(duration / Ombrine::Tools::FixedTime));
    s_datas.push_back({++s_uid, duration, Time::realtimeSinceStartup(), duel.m_currentFrame, frames, std::move(ended)});
    Time::SetTimeScale(scale);
    return s_uid;
}

void TimeScaler::EndScale(float recoveryScale)
{
    const auto goesOn = [](const Data& each) { return !each.IsEnded(); };
    const auto firstEnded = std::stable_partition(s_datas.begin(), s_datas.end(), goesOn);
    const std::vector<Data> over(std::make_move_iterator(firstEnded), std::make_move_iterator(s_datas.end()));
    s_datas.erase(firstEnded, s_datas.end());
    for (const Data& each : over)
        if (each.ended)
            each.ended(); // which may start or end others
    if (s_datas.empty() && FloatCompare::NotEqual(Time::timeScale(), recoveryScale))
        Time::SetTimeScale(recoveryScale);
}

void TimeScaler::EndScale(uint32_t uid, float recoveryScale)
{
    if (std::erase_if(s_datas, [&](const Data& each) { return each.index == uid; }))
        EndScale(recoveryScale);
}

void TimeScaler::RemoveAll()
{
    s_datas.clear();
    Time::SetTimeScale(1);
}

// --- Nothing calls these yet ---

int32_t TimeScaler::DataCount()
{
    return static_cast<int32_t>(s_datas.size());
}
