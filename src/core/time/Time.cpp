#include "core/time/Time.h"

#include "core/ids/netcode.h"
#include "core/time/SyncClock.h"
#include "engine/system/Application.h"

static SyncClock s_withoutDuel;
SyncClock* SyncClock::current = &s_withoutDuel;
static const bool s_resetsTime = OnReset([] {
    SyncClock::current = &s_withoutDuel;
    Time::BattleSpeed = 1;
    Time::captureFramerate = 0;
});

void SyncClock::CountFrame()
{
    if (std::exchange(m_countedFor, Clock::FrameCount()) != Clock::FrameCount())
        m_newFrames = 0;
    ++m_newFrames;
}

int32_t SyncClock::FramesSinceRendering() const
{
    return m_countedFor == Clock::FrameCount() ? m_newFrames : 0;
}

// What is shown runs at the speed of the fight, however many simulated frames a rendered frame holds.
static float UnscaledTimeOf(const SyncClock& duel)
{
    if (!duel.m_isInFrame && !Clock::IsInFixedStep())
        return duel.m_fixedTime * static_cast<float>(duel.FramesSinceRendering());
    return duel.IsSync == SyncSimulation_SyncState::Success ? duel.m_fixedTime : 0;
}

float Time::deltaTime()
{
    const SyncClock& duel = *SyncClock::current;
    return duel.m_enableSync ? UnscaledTimeOf(duel) * timeScale() : Clock::Delta() * BattleSpeed;
}

float Time::unscaledDeltaTime()
{
    const SyncClock& duel = *SyncClock::current;
    return (duel.m_enableSync ? UnscaledTimeOf(duel) : Clock::UnscaledDelta()) * BattleSpeed;
}

double Time::realtimeSinceStartup()
{
    const SyncClock& duel = *SyncClock::current;
    return (duel.m_enableSync ? duel.m_realtimeSinceStartup : Clock::RealTime()) * BattleSpeed;
}
