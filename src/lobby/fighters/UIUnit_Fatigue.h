#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"

// A fighter's fatigue in two layers: the extra points lie over the base points.
class UIUnit_FighterFatigueGauge : public UIBase {
public:
    void SetData(float topRatio, float bottomRatio);

private:
    Child<Slider> m_slidersTop;
    Child<Slider> m_slidersBottom;
    FIELDS_OF(UIUnit_FighterFatigueGauge, UIBase, m_slidersTop, m_slidersBottom)
};

// The account's fatigue as a bar with its numbers.
class UIUnit_Fatigue : public UIBase {
public:
    void SetData(float topRatio, float bottomRatio, int32_t value, int32_t maximum);

    // Locked points can't be spent, and their numbers are grey.
    void SetData(float topRatio, float bottomRatio, int32_t value, int32_t maximum, bool locked);

private:
    Child<Slider> m_sliderTop;
    Child<Slider> m_sliderBottom;
    Child<Text> m_txValue;
    FIELDS_OF(UIUnit_Fatigue, UIBase, m_sliderTop, m_sliderBottom, m_txValue)
};
