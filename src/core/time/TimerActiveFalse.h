#pragma once
#include "engine/Component.h"

// Switches its object off a while after it was switched on.
class TimerActiveFalse : public Component {
public:
    float time = 0; // seconds
    bool m_useUnscaledTime = false;

    void OnEnabled() override { m_dt = 0; }

    void OnFrame() override;
    FIELDS_OF(TimerActiveFalse, Component, time, m_useUnscaledTime)

private:
    float m_dt = 0;
};
