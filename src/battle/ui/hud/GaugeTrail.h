#pragma once
#include "engine/scene/Component.h"

// A fill behind a gauge that shows what the gauge has just lost. It waits until the losses pause, then catches up.
class GaugeTrail : public Component {
public:
    void OnLateFrame() override;

    // Forgets what the gauge has lost so far.
    void CatchUp();

    Ref<Slider> m_gauge;
    Ref<Image> m_fill;
    float m_delay = 0.7f; // seconds
    float m_speed = 0.6f; // lengths of the gauge in a second
    FIELDS_OF(GaugeTrail, Component, m_gauge, m_fill, m_delay, m_speed)

private:
    float m_lastValue = 0;
    float m_sinceLoss = 0; // seconds
};
