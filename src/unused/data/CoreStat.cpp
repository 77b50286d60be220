#include "unused/data/CoreStat.h"

#include "core/ids/fighters.h"

namespace TableData {
int32_t CoreStat::GetBuffIndex(int32_t index) const
{
    const int32_t buffs[] = {buffIndex1, buffIndex2, buffIndex3, buffIndex4, buffIndex5};
    return buffs[index >= 0 && index < std::ssize(buffs) ? index : 0];
}

int32_t CoreStat::GetBuffLevel(int32_t index) const
{
    const int32_t buffs[] = {buffLevel1, buffLevel2, buffLevel3, buffLevel4, buffLevel5};
    return buffs[index >= 0 && index < std::ssize(buffs) ? index : 0];
}

BattleStat CoreStat::GetStatType(std::string_view statName)
{
    constexpr std::string_view prefix = "Stat.";
    if (!statName.starts_with(prefix))
        return BattleStat::None;
    return FromName<BattleStat>(statName.substr(prefix.size())).value_or(BattleStat::None);
}
} // namespace TableData
