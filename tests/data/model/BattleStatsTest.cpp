#include "battle/combat/stats/BattleStatsCalculator.h"
#include "core/ids/fighters.h"
#include "data/model/fighters/BattleStats.h"
#include "unused/battle/BattleStatsData.h"

#include <gtest/gtest.h>

TEST(BattleStats, CombinesFlatValueAndBonus)
{
    using enum BattleStat;

    struct Case {
        const char* what;
        BattleStat stat;
        BattleStat flat;
        BattleStat ratio;
        float base;
        float bonus;
        double result;
    };

    // A bonus is rounded to ten-thousandths, of which each is a little too small: 0.5 becomes 0.4999992.
    const Case cases[] = {
        {"attack is a whole number", Attack, AttackV, AttackR, 101, 0.3f, 131},
        {"a flat value is rounded up first", Attack, AttackV, AttackR, 100.2f, 0, 101},
        {"attack is never negative", Attack, AttackV, AttackR, 100, -2, 0},
        {"defence keeps its fraction", Defence, DefenceV, DefenceR, 101, 0.5f, 151.5},
        {"defence is never negative", Defence, DefenceV, DefenceR, 100, -2, 0},
        {"speed is not rounded", Move, MoveV, MoveR, 4.5f, 0.25f, 5.625},
    };
    for (const Case& c : cases) {
        BattleStats stats;
        stats.SetBase(c.flat, c.base);
        stats.AddValue(c.ratio, c.bonus);
        EXPECT_NEAR(static_cast<double>(stats[c.stat]), c.result, 1e-3) << c.what;
    }
}

TEST(BattleStats, LayersAreReadAndMergedApart)
{
    BattleStatsData bonus;
    bonus.SetBase(BattleStat::GuardDefV, 1000);
    bonus.SetAppend(BattleStat::GuardDefV, 5);
    bonus.SetAppend(BattleStat::Max, 5);
    BattleStats stats;
    stats.SetBase(BattleStat::GuardDefV, 100);
    stats.AddValue(BattleStat::GuardDefV, 20);
    bonus.Merge(stats);
    EXPECT_EQ(stats.GetString(BattleStat::GuardDefV, GetStatType::Base), "100");
    EXPECT_EQ(stats.GetString(BattleStat::GuardDefV, GetStatType::Append), "25");
    EXPECT_EQ(stats.GetString(BattleStat::GuardDefV, GetStatType::None), "0");
    EXPECT_EQ(stats.GetString(BattleStat::Max), "0");
}

TEST(BattleStats, RatesShowAsPercentages)
{
    BattleStats stats;
    stats.AddValue(BattleStat::CriRateV, 0.12341f);
    EXPECT_EQ(stats.GetString(BattleStat::CriRate), "12.35%");
    EXPECT_EQ(BattleStatsCalculator::GetString(&stats, BattleStat::CriRate), "12.4%");
    EXPECT_NEAR(stats.GetFloat(BattleStat::CriRate), 12.3f, 1e-4f);
    EXPECT_EQ(BattleStatsCalculator::ValueToString(BattleStat::CriRate, 0.15f), "15.0%");
}
