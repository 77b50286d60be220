#include "unused/battle/BattleStatsData.h"

#include "battle/combat/stats/BattleStatsCalculator.h"

Fixed64 BattleStatsData::Read(const Layer& layer, BattleStat stat)
{
    const auto entry = layer.find(stat);
    return entry == layer.end() ? Fixed64::Zero : entry->second;
}

void BattleStatsData::Merge(IBattleStatsData& destination) const
{
    for (const auto& [stat, value] : m_lowAppendStats)
        BattleStatsCalculator::AddValue(destination, stat, value);
}
