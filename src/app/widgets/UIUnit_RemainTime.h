#pragma once
#include "app/ui/Then.h"
#include "core/time/DateTime.h"
#include "engine/scene/Child.h"
#include "engine/scene/Component.h"

// Counts down to a moment of the server's time, and hides itself then.
class UIUnit_RemainTime : public Component {
public:
    // A target that has passed already hides the widget without calling `finished`.
    void SetData(Then<> finished, DateTime target);

    void OnFrame() override;

private:
    void Refresh();

    DateTime m_targetTime;
    Then<> onFinishTime;
    bool m_UpdateTimer = false;
    float m_fTime = 0; // seconds since the label was written

    Child<Text> m_txtRemainTime;
    FIELDS_OF(UIUnit_RemainTime, Component, m_txtRemainTime)
};
