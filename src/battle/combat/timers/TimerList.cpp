#include "battle/combat/timers/TimerList.h"

void TimerList::Add(TimerType type)
{
    const auto index = static_cast<size_t>(type);
    if (index < TypeCount && !m_timerList[index])
        m_timerList[index] = std::make_unique<Timer>(false);
}

const Timer* TimerList::Get(TimerType type) const
{
    const auto index = static_cast<size_t>(type);
    return index < TypeCount ? m_timerList[index].get() : nullptr;
}

void TimerList::Start(TimerType type, float seconds)
{
    Timer* timer = Get(type);
    if (!timer)
        return;
    timer->SetTimer(seconds, [this, type] { m_onEnd(type); });
    timer->Start();
}

void TimerList::RemoveAll()
{
    for (std::unique_ptr<Timer>& timer : m_timerList)
        timer.reset();
}

void TimerList::Save(Snapshot& snapshot) const
{
    for (size_t i = 0; i < TypeCount; ++i)
        snapshot[i] = m_timerList[i] ? m_timerList[i]->GetFields() : Timer::Fields{};
}

void TimerList::Restore(const Snapshot& snapshot)
{
    for (size_t i = 0; i < TypeCount; ++i)
        if (m_timerList[i])
            m_timerList[i]->SetField(snapshot[i]);
}
