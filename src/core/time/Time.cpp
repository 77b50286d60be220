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

float Time::deltaTime()
{
    const SyncClock& duel = *SyncClock::current;
    if (!duel.m_enableSync)
        return Clock::Delta() * BattleSpeed;
    return duel.IsSync == SyncSimulation_SyncState::Success ? duel.m_fixedTime * timeScale() : 0;
}

float Time::unscaledDeltaTime()
{
    const SyncClock& duel = *SyncClock::current;
    if (!duel.m_enableSync)
        return Clock::UnscaledDelta() * BattleSpeed;
    return duel.IsSync == SyncSimulation_SyncState::Success ? duel.m_fixedTime * BattleSpeed : 0;
}

double Time::realtimeSinceStartup()
{
    const SyncClock& duel = *SyncClock::current;
    return (duel.m_enableSync ? duel.m_realtimeSinceStartup : Clock::RealTime()) * BattleSpeed;
}
