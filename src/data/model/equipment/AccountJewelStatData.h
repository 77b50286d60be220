#pragma once
#include "core/ids.h"
#include "core/math/Fixed64.h"

#include <string>

namespace GameData {
// One stat of the account's jewel board at one level. Without a stat group in the table it gives no bonus.
struct AccountJewelStatData {
    AccountJewelStatData(AccountJewelStatType type, int32_t level);

    AccountJewelStatType Type;
    int32_t Level;
    int32_t StatGroup = 0;
    std::string Desc;

    // The bonus as a fraction of what the mastery adds to the stat.
    Fixed64 StatRate;

    // The bonus of this level and of the next one, in percent.
    float StatRateDisplay = 0;
    float NextStatRateDisplay = 0;
};
} // namespace GameData
