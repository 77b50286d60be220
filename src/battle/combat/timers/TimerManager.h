#pragma once
#include "core/patterns/ComponentSingleton.h"

class Timer;

// Steps the battle's timers once per simulated frame, in the order in which they were added. It doesn't own them.
class TimerManager : public ComponentSingleton<TimerManager> {
public:
    // A timer that is already in that list keeps its place.
    void Add(Timer* timer, bool useAlways);

    void Remove(Timer* timer);

    // Releases the normal timers. Those that always run stay.
    void RemoveAll();

    // Steps the timers that always run, then the normal ones.
    void LocalUpdate();

    // Stops the normal timers that were set after the frame that is being restored. The netcode makes that frame
    // current before it restores.
    void RemovePredictionTimer();

private:
    static void Step(std::vector<Timer*>& timers);

    std::vector<Timer*> m_timerList;
    std::vector<Timer*> m_timersAlways;
};
