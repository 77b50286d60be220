#include "data/model/fighters/FatigueData.h"

#include "core/time/DateTimeExts.h"

static float FatigueGaugeFill(int32_t value, int32_t maximum)
{
    return maximum == 0 ? 0 : static_cast<float>(value) / static_cast<float>(maximum);
}

FatigueData::FatigueData(int32_t maxValue, int32_t extraMaxValue) : MaxValue(maxValue), ExtraMaxValue(extraMaxValue)
{
    SetCurrentFatigue(0);
    SetCurrentExtraFatigue(0);
}

float FatigueData::Normalize() const
{
    return FatigueGaugeFill(Value, MaxValue);
}

float FatigueData::ExtraNormalize() const
{
    return FatigueGaugeFill(ExtraValue, ExtraMaxValue);
}

TimeSpan FatigueData::RemainTime() const
{
    return DateTimeExts::GetRemainTime(UpdateTime);
}

std::string FatigueData::RemainTimeString() const
{
    return DateTimeExts::GetRemainTimeShortString(RemainTime());
}
