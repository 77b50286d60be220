#pragma once
#include "core/ids/fighters.h"
#include "data/model/fighters/IBattleStatsData.h"

#include <string>

// Combines, rounds and formats battle stats. A stat that ends in V is a flat value and one that ends in R a relative
// bonus; the stat without an ending is V x (1 + R). Rates are fractions: 0.15 is 15 %.
struct BattleStatsCalculator {
    // Returns a stat from the layers that `type` names. Null data give zero.
    static Fixed64 Get(const IBattleStatsData* data, BattleStat stat, GetStatType type = GetStatType::Both);

    static Fixed64 CalculateStatValue(const IBattleStatsData* data, BattleStat flat, BattleStat ratio,
                                      GetStatType type);

    // Rounds an integer stat up to a whole number, and a rate up to a ten-thousandth. Other stats stay as they are.
    static Fixed64 Ceil(Fixed64 value, BattleStat stat);

    // Adds to the append layer.
    static void AddValue(IBattleStatsData& data, BattleStat stat, Fixed64 value);

    // The number that a screen shows: a rate as a percentage with one decimal.
    static float GetFloat(const IBattleStatsData* data, BattleStat stat, GetStatType type = GetStatType::Both);

    static bool IsIntStat(BattleStat stat);
    static bool IsInt64Stat(BattleStat stat);

    // Whether the stat is a rate.
    static bool IsFloatStat(BattleStat stat);

    // Nothing calls these yet: the screens show BattleStats::GetString.
    // Both round up, a rate to a percentage with one decimal: 0.1534 is "15.4%".
    static std::string GetString(const IBattleStatsData* data, BattleStat stat, GetStatType type = GetStatType::Both);
    static std::string ValueToString(BattleStat stat, float value);
};
