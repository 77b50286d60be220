#pragma once
#include "engine/scene/Component.h"

// Deactivates its object `time` seconds after being enabled. Each activation restarts the countdown.
// Put it on a template. Code that is to do something later uses Component::After, and pooled copies a ReturnToPool. No
// template has this component yet.
class TimerActiveFalse : public Component {
public:
    float time = 0;                 // seconds
    bool m_useUnscaledTime = false; // ignores the time scale

    void OnEnabled() override { m_dt = 0; }

    void OnFrame() override;
    FIELDS_OF(TimerActiveFalse, Component, time, m_useUnscaledTime)

private:
    // The seconds since the component was enabled.
    float m_dt = 0;
};
