#pragma once
#include "battle/combat/timers/Timer.h"

#include <functional>

// A timer that also reports each new second of its elapsed time.
class TimerAdvanced : public Timer {
public:
    using ChangedSeconds = std::function<void(int32_t second)>;

    TimerAdvanced() : Timer(false) {}

    void SetTimer(float time, EndOfTimer callback, ChangedSeconds changedCallback);
    void Update() override;

private:
    ChangedSeconds m_changedCallBack;
    int32_t m_prevSecond = 0;
};
