#pragma once
#include "core/time/DateTime.h"

#include <algorithm>
#include <string>

// The stamina of the account or of one fighter, as the server last reported it: the more fatigue points, the fitter.
// Only the server restores points.
class FatigueData {
public:
    FatigueData(int32_t maxValue, int32_t extraMaxValue);

    // Both setters cap the points at the maximum. Negative points are kept.
    void SetCurrentFatigue(int32_t points) { Value = std::min(points, MaxValue); }

    void SetCurrentExtraFatigue(int32_t points) { ExtraValue = std::min(points, ExtraMaxValue); }

    void SetUpdateTime(DateTime time) { UpdateTime = time; }

    int32_t TotalValue() const { return Value + ExtraValue; }

    int32_t TotalMaxValue() const { return MaxValue + ExtraMaxValue; }

    // The fill of the two gauges. A gauge whose maximum is 0 is empty.
    float Normalize() const;
    float ExtraNormalize() const;

    // The time until UpdateTime, negative once that has passed.
    TimeSpan RemainTime() const;
    std::string RemainTimeString() const;

    int32_t Value = 0;
    int32_t MaxValue = 0;
    int32_t ExtraValue = 0;
    int32_t ExtraMaxValue = 0;

    // When the server updates the points next.
    DateTime UpdateTime;
};
