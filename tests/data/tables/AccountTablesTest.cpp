#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/tables/account/AccountLevelingTable.h"
#include "data/tables/battle/ResourceMapTable.h"
#include "data/tables/fighters/AccountJewelLevelTable.h"
#include "data/tables/fighters/MasteryStatGroupProto.h"
#include "data/tables/items/RepairCostRateTable.h"
#include "data/tables/system/SoundGroupSettingTable.h"

#include <gtest/gtest.h>

TEST(AccountLevelingTable, ExperienceGivesLevelAndProgress)
{
    using TableData::AccountLevelingTable;
    AccountLevelingTable::SetRows({
        {.accountLevel = 1, .exp = 100, .expAccumulate = 100},
        {.accountLevel = 2, .exp = 200, .expAccumulate = 300},
        {.accountLevel = 3, .exp = 300, .expAccumulate = 600},
    });

    struct Case {
        const char* what;
        int32_t exp, level, nextExp, remaining;
        float progress;
    };

    const Case cases[] = {
        {"a new account", 0, 1, 100, 100, 0},        {"the end of a level begins the next", 100, 2, 300, 200, 0},
        {"inside a level", 150, 2, 300, 150, 0.25f}, {"the end of the table", 600, 3, 600, 0, 1},
        {"beyond the table", 9000, 3, 600, 0, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(AccountLevelingTable::GetAccountLevel(c.exp), c.level);
        EXPECT_EQ(AccountLevelingTable::GetAccountNextExp(c.exp), c.nextExp);
        EXPECT_EQ(AccountLevelingTable::GetRemainExpNextLevel(c.exp), c.remaining);
        EXPECT_FLOAT_EQ(AccountLevelingTable::GetAccountExpPer(c.exp), c.progress);
    }
}

TEST(AccountJewelLevelTable, NamesTheMasteryOfTheNextLevel)
{
    using Levels = TableData::AccountJewelLevelTable;
    Levels::SetRows({});
    EXPECT_EQ(Levels::GetUnlockMainJewelMasteryLevel(0), INT32_MAX);

    Levels::SetRows({{1, 0, 1, 10}, {2, 0, 2, 20}, {3, 0, 3, 30}});
    EXPECT_EQ(Levels::GetUnlockMainJewelMasteryLevel(0), 10);
    EXPECT_EQ(Levels::GetUnlockMainJewelMasteryLevel(3), 30);
    EXPECT_EQ(Levels::GetMainJewelNextLevel(1), 2);
    EXPECT_EQ(Levels::GetMainJewelNextLevel(3), 3);
    EXPECT_FALSE(Levels::IsMainJewelMaxLevel(2));
    EXPECT_TRUE(Levels::IsMainJewelMaxLevel(3));
}

TEST(MasteryStatGroup, SkipsLinksThatAreNoNumbers)
{
    const MasteryStatGroupProto stat{.statLevelType2 = "2,x,, 7"};
    EXPECT_EQ(stat.ContolTypeList(),
              (std::vector{FighterMasteryStatSlotType::Damage_Skill01, FighterMasteryStatSlotType::Damage_Combo}));
}

TEST(RepairCostRateTable, UnknownGradesAndLevelsCostNothing)
{
    using Rates = TableData::RepairCostRateTable;
    Rates::SetRows({{.level = 7, .common = 1, .epic = 4, .legendary = 5}});
    EXPECT_EQ(Rates::GetRepairCurrencyRate(ControllerGradeType::Epic, 7), 4);
    EXPECT_EQ(Rates::GetRepairCurrencyRate(ControllerGradeType::Epic, 8), 0);
    EXPECT_EQ(Rates::GetRepairCurrencyRate(ControllerGradeType{0}, 7), 0);
    EXPECT_EQ(Rates::GetRepairCurrencyRate(ControllerGradeType{6}, 7), 0);
}

TEST(SoundGroupSettingTable, FallsBackToTheFirstSoundForAllMaterials)
{
    using Sounds = TableData::SoundGroupSettingTable;
    Sounds::SetRows({
        {.soundGroupIndex = 1, .soundGroupNumString = "Hit", .materialType = "Metal"},
        {.soundGroupIndex = 2, .soundGroupNumString = "Hit"},
        {.soundGroupIndex = 3, .soundGroupNumString = "Hit"},
        {.soundGroupIndex = 4, .soundGroupNumString = "Kick", .materialType = "Metal"},
    });
    EXPECT_EQ(Sounds::FindAllByType("hit", "METAL"), std::vector{Sounds::Find(1)});
    EXPECT_EQ(Sounds::FindAllByType("Hit", "Wood"), std::vector{Sounds::Find(2)});
    EXPECT_TRUE(Sounds::FindAllByType("Kick", "Wood").empty());
}

TEST(ResourceMapTable, PracticeLeavesOutStagesWithoutAnOrder)
{
    using Stages = TableData::ResourceMapTable;
    Stages::SetRows({{.resourceMapIndex = 1}});
    EXPECT_EQ(Stages::FindDefaultPractice(), nullptr);
    EXPECT_EQ(Stages::RandomPickPractice(), nullptr);

    Stages::SetRows({
        {.resourceMapIndex = 1},
        {.resourceMapIndex = 2, .sortOrder = 3},
        {.resourceMapIndex = 3, .sortOrder = 2},
        {.resourceMapIndex = 4, .sortOrder = 2},
    });
    EXPECT_EQ(Stages::FindDefaultPractice(), Stages::Find(3));
}
