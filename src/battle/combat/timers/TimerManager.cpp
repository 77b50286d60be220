#include "battle/combat/timers/TimerManager.h"

#include "battle/combat/timers/Timer.h"
#include "core/time/SyncClock.h"

#include <algorithm>

void TimerManager::Add(Timer* timer, bool useAlways)
{
    std::vector<Timer*>& timers = useAlways ? m_timersAlways : m_timerList;
    if (timer && std::ranges::find(timers, timer) == timers.end())
        timers.push_back(timer);
}

void TimerManager::Remove(Timer* timer)
{
    std::erase(m_timerList, timer);
    std::erase(m_timersAlways, timer);
}

void TimerManager::RemoveAll()
{
    for (Timer* timer : std::exchange(m_timerList, {}))
        timer->Release();
}

void TimerManager::LocalUpdate()
{
    Step(m_timersAlways);
    Step(m_timerList);
}

void TimerManager::RemovePredictionTimer()
{
    const int32_t frame = SyncClock::current->m_currentFrame;
    for (Timer* timer : m_timerList)
        if (timer->GetFields().m_registFrame > frame)
            timer->Stop();
}

// Walks by index, because callbacks may add and remove timers.
void TimerManager::Step(std::vector<Timer*>& timers)
{
    std::erase_if(timers, [](const Timer* timer) { return timer->isDone(); });
    for (size_t i = 0; i < timers.size(); ++i)
        timers[i]->Update();
}
