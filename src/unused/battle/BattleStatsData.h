#pragma once
#include "data/model/fighters/IBattleStatsData.h"

#include <map>

// A block that holds only the stats that were set, with a third layer for accumulated buffs. The others read as zero.
class BattleStatsData final : public IBattleStatsData {
public:
    void Clear() override { *this = {}; }

    void SetBase(BattleStat stat, Fixed64 value) override { m_lowBaseStats[stat] = value; }

    Fixed64 GetBase(BattleStat stat) const override { return Read(m_lowBaseStats, stat); }

    void SetAppend(BattleStat stat, Fixed64 value) override { m_lowAppendStats[stat] = value; }

    Fixed64 GetAppend(BattleStat stat) const override { return Read(m_lowAppendStats, stat); }

    void SetAccum(BattleStat stat, Fixed64 value) { m_lowAccumBuffStats[stat] = value; }

    Fixed64 GetAccum(BattleStat stat) const { return Read(m_lowAccumBuffStats, stat); }

    void Merge(IBattleStatsData& destination) const override;

    bool BaseStatContainKey(BattleStat stat) const override { return m_lowBaseStats.contains(stat); }

    bool AppendStatContainKey(BattleStat stat) const override { return m_lowAppendStats.contains(stat); }

private:
    using Layer = std::map<BattleStat, Fixed64>;

    static Fixed64 Read(const Layer& layer, BattleStat stat);

    Layer m_lowBaseStats;
    Layer m_lowAppendStats;
    Layer m_lowAccumBuffStats;
};
