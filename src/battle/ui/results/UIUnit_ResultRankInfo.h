#pragma once
#include "app/ui/Then.h"
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// The account's rank, with a bar that counts up the experience of a match.
class UIUnit_ResultRankInfo : public UIBase {
public:
    void SetRank(int32_t rank) { m_txtRank->text = std::to_string(rank); }

    // `current` and `max` count from the start of the rank.
    void SetExp(int64_t current, int64_t max, int64_t added);

    // Counts the account's whole experience up in about a second, starting the bar anew at each rank. Without a gain,
    // `onEnd` runs inside the call. It never runs when the unit is hidden before the end.
    void StartExpIncrement(int64_t from, int64_t to, Then<> onEnd);

    Child<Text> m_txtRank;
    Child<Slider> m_sliderExp;
    Child<Text> m_txtAddExp;
    Child<Text> m_txtRateExp;
    Ref<AudioSource> m_audioSource; // plays the sound of the counting points
    FIELDS_OF(UIUnit_ResultRankInfo, UIBase, m_txtRank, m_sliderExp, m_txtAddExp, m_txtRateExp, m_audioSource)

private:
    Routine CountUp(int64_t from, int64_t to, Then<> onEnd);
    void ShowExperience(int64_t experience, int64_t added);

    RoutineHandle m_counting;
};
