#pragma once
#include "core/ids/fighters.h"
#include "core/text/ToolsIds.h"
#include "data/model/fighters/IBattleStatsData.h"

#include <array>
#include <string>

// The stats of a fighter card, with a slot for each. What is no stat reads as zero and can't be written.
class BattleStats final : public IBattleStatsData {
public:
    void Clear() override { *this = {}; }

    void SetBase(BattleStat stat, Fixed64 value) override { Write(m_baseStats, stat, value); }

    Fixed64 GetBase(BattleStat stat) const override { return Read(m_baseStats, stat); }

    void SetAppend(BattleStat stat, Fixed64 value) override { Write(m_appendStats, stat, value); }

    Fixed64 GetAppend(BattleStat stat) const override { return Read(m_appendStats, stat); }

    // These two change the append layer.
    void AddValue(BattleStat stat, Fixed64 value) { SetAppend(stat, GetAppend(stat) + value); }

    void Merge(IBattleStatsData& destination) const override;

    bool BaseStatContainKey(BattleStat) const override { return true; }

    bool AppendStatContainKey(BattleStat) const override { return true; }

    // The number that a screen shows: a rate as a percentage with one decimal.
    float GetFloat(BattleStat stat, GetStatType type = GetStatType::Both) const;

    // The text that a screen shows: a rate as a percentage with two decimals, "15.34%".
    std::string GetString(BattleStat stat, GetStatType type = GetStatType::Both) const;

    // Nothing calls this yet.
    void RemoveValue(BattleStat stat, Fixed64 value) { SetAppend(stat, GetAppend(stat) - value); }

private:
    using Layer = std::array<Fixed64, Ombrine::Tools::GetBattleStatOutputCount()>;

    static Fixed64 Read(const Layer& layer, BattleStat stat)
    {
        const auto slot = static_cast<size_t>(stat);
        return slot < layer.size() ? layer[slot] : Fixed64::Zero;
    }

    static void Write(Layer& layer, BattleStat stat, Fixed64 value)
    {
        const auto slot = static_cast<size_t>(stat);
        if (slot < layer.size())
            layer[slot] = value;
    }

    Layer m_baseStats;
    Layer m_appendStats;
};
