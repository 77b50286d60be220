#pragma once
#include "core/ids.h"
#include "engine/scene/Routine.h"

#include <map>

// Shows the busy indicator for one kind of caller, with a time-out.
class UIIndicator {
public:
    // After `seconds` of real time the indicator hides and `timedOut` runs. With 0 there is no time-out. A count-down
    // of the same caller that is still running ends now, as if its time were up.
    static void ShowIndicator(IndicatorCall caller, std::function<void()> timedOut, float seconds);

    // Hides the indicator without running the caller's time-out action.
    static void HideIndicator(IndicatorCall caller);

    explicit UIIndicator(IndicatorCall caller) : m_callType(caller) {}

    void Start(float seconds);
    void EndWithNoTimeOutCallback();

private:
    static UIIndicator& Of(IndicatorCall caller);
    Routine CountDown(float seconds);
    void End();

    static const bool s_resets;
    static std::map<IndicatorCall, UIIndicator> Indicators;

    IndicatorCall m_callType;
    std::function<void()> m_endCallback;
    RoutineHandle m_timer;
};
