#include "battle/combat/hits/HitDamageRecorder.h"

#include <fmt/format.h>

REGISTER(HitDamageRecorder);

std::string HitDamageRecorder::HitDamageInfo::ToString() const
{
    std::string text = isMaxMode ? "(Max) " : "";
    if (decreaseRatio > 0)
        text += fmt::format("(-{0}%) ", static_cast<int32_t>(Fixed64::Round(decreaseRatio * 100)));
    return text + fmt::format("{0} ({1}F)", damage, frame);
}
