#include "core/ids/fighters.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"
#include "data/tables/fighters/SkillDataExts.h"
#include "data/tables/fighters/SkillTable.h"
#include "data/tables/texts/StringTable.h"

#include <gtest/gtest.h>

using namespace TableData;

static int32_t ChargingStep(int32_t start, ChargingSkillType type)
{
    const SkillProto* step = SkillTable::FindChargingSkill(start, type);
    return step ? step->skillIndex : 0;
}

TEST(SkillTable, WalksTheStepsOfACharge)
{
    using enum ChargingSkillType;
    SkillTable::SetRows({
        {.skillIndex = 1, .linkedSkillIndex = 2, .skillActionType = SkillActionType::Charging},
        {.skillIndex = 2, .chargingSkillIndex1 = 3, .chargingSkillIndex2 = 4},
        {.skillIndex = 3, .chargingSkillIndex1 = 5, .chargingSkillIndex2 = 6},
        {.skillIndex = 4},
        {.skillIndex = 5},
        {.skillIndex = 6},
    });
    const std::pair<ChargingSkillType, int32_t> steps[] = {{None, 0},  {Start, 1}, {Loop1, 2},
                                                           {Loop2, 3}, {End1, 4},  {End2, 5}};
    for (const auto& [type, skillIndex] : steps)
        EXPECT_EQ(ChargingStep(1, type), skillIndex) << NameOf(type);
    EXPECT_EQ(ChargingStep(2, Start), 0) << "a move that doesn't charge";
}

TEST(SkillTable, ChainsThatGoInACircleEnd)
{
    SkillTable::SetRows({
        {.skillIndex = 1, .linkedSkillIndex = 2, .skillDamageRLv1 = 1.5f, .skillActionType = SkillActionType::Charging},
        {.skillIndex = 2,
         .linkedSkillIndex = 1,
         .skillDamageRLv1 = 0.5f,
         .chargingSkillIndex1 = 2,
         .chargingSkillIndex2 = 2,
         .awakenLinkedSkillIndex = 8},
        {.skillIndex = 3, .linkedSkillIndex = 1, .skillDamageRLv1 = 4, .derivedSkillIndex1 = 2},
    });
    EXPECT_EQ(ChargingStep(1, ChargingSkillType::End1), 0);
    EXPECT_TRUE(SkillTable::Find(1)->IsSkillContainSkillIndex(8));
    EXPECT_FALSE(SkillTable::Find(1)->IsSkillContainSkillIndex(9));
    EXPECT_EQ(SkillDataExts::CalcSkillDamage(*SkillTable::Find(1)).ToString(), "2");
    EXPECT_EQ(SkillDataExts::CalcSkillDamage(*SkillTable::Find(3)).ToString(), "4") << "a derived skill ends the sum";
}

TEST(SkillTable, FindsSkillsByKeyAndFighter)
{
    SkillTable::SetRows({{.skillIndex = 1, .skillIndexString = "Rise#1#x", .useFighterIndex = "x, 2,12"},
                         {.skillIndex = 2, .skillIndexString = "Rise#2"}});
    EXPECT_EQ(SkillTable::FindByIndexStringOnly("RISE"), SkillTable::Find(1));
    EXPECT_EQ(SkillTable::FindByStringWithYear("rise", 2), SkillTable::Find(2));
    EXPECT_EQ(SkillTable::FindAll(2).size(), 1u);
    EXPECT_TRUE(SkillTable::FindAll(1).empty());

    const CharacterSkillSetProto set{.activeSkill5Index = 7,
                                     .ultimateSkill1IndexString = "rise#2",
                                     .awakenSkill1Index = 9,
                                     .awakenSkillHPCondition = 30};
    EXPECT_EQ(set.Item(7).slotType, SkillSlotType::ActiveSkill_2);
    EXPECT_EQ(set.Item(2).slotType, SkillSlotType::UltimateSkill);
    EXPECT_EQ(set.GetSkillIndex(SkillSlotType::EscapeSkill), 9);
    EXPECT_FALSE(set.Item(9).IsAssigned()) << "the escape has no condition on hit points";
}

TEST(SkillTable, DescriptionsShowTheValuesOfTheirSkill)
{
    struct Case {
        const char* text;
        float mastery;
        const char* shown;
    };

    const Case cases[] = {
        {"{SkillDamage}", 0, "100"},           {"{SkillDamage:*1.5}", 0, "150"},
        {"{SkillDamage:-0.25:x}", 0, "99.75"}, {"{SkillDamage:/3}", 12.5f, "33.33<color=#ffe589>(+12.5)</color>"},
        {"{SkillDamage:/x}", 0, "100"},        {"{SkillName}{LinkedSkillName}", 0, "Skill Name (1)"},
        {"{SkillDescription}", 0, ""},
    };
    SkillTable::SetRows({{.skillIndex = 1, .skillDescriptionTag = "Text", .skillDamageRLv1 = 100}});
    for (const Case& c : cases) {
        StringTable::SetRows({{"Text", c.text}});
        EXPECT_EQ(SkillTable::GetSkillDescription(*SkillTable::Find(1), c.mastery), c.shown) << c.text;
    }
}

TEST(SkillTable, ToolTipsAddCostAndEscapes)
{
    struct Case {
        float ragePoints;
        const char* escapes;
        const char* shown;
    };

    const Case cases[] = {
        {80, "1,2", ""}, {300, "", "Costs 2"}, {500, "11", "Costs 2\nstanding"}, {0, "14,x,11,12", "three"}};
    StringTable::SetRows({{"SkillDescriptionString.Cost.PG", "Costs {0}"},
                          {"BuffDesc.SuperAttack", "standing"},
                          {"BuffDesc.SuperAttack_AirStandHold", "three"}});
    for (const Case& c : cases) {
        SkillTable::SetRows({{.skillIndex = 1, .usePGBase = c.ragePoints, .enableEnforce = c.escapes}});
        EXPECT_EQ(SkillTable::GetSkillDescription(*SkillTable::Find(1), 0), c.shown);
    }
}
