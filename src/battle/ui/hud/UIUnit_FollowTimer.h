#pragma once
#include "app/ui/UIBase.h"

class Actor;

// A small time bar that follows a fighter. It hides itself when the time is up or the fighter is gone.
class UIUnit_FollowTimer : public UIBase {
public:
    void Show(const Actor* target, float time);
    void Hide();

    // Takes over the seconds that have passed.
    void Refresh(float value) { m_timeValue = m_timeSetValue - value; }

    void IncreaseTimerSetValue(float timeValue) { m_timeSetValue += timeValue; }

    bool IsEnd() const { return m_isDecrease ? m_timeValue <= 0 : m_timeValue >= m_timeSetValue; }

    void UpdateData();
    void UpdatePos();

    void OnFrame() override { UpdateData(); }

    Ref<const Actor> Target;
    bool IsWorking = false;

    Ref<Slider> m_sliderBarTimer;
    bool m_isDecrease = true; // counts down to 0, as Refresh expects, instead of up to the time

    // The bar stands above the fighter instead of below.
    bool m_isUpPos = false;
    FIELDS_OF(UIUnit_FollowTimer, UIBase, m_sliderBarTimer, m_isDecrease, m_isUpPos)

private:
    Vec3 PlaceInWorld() const;

    float m_timeSetValue = 0; // seconds
    float m_timeValue = 0;    // seconds
};
