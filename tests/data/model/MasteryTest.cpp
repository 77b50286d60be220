#include "StagedWorld.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/model/account/MyInfo.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/goods/Goods.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/FighterMasteryIngameData.h"
#include "data/model/mastery/FighterMasteryPassiveData.h"
#include "data/model/mastery/FighterMasteryStatData.h"
#include "data/model/skills/SkillData.h"
#include "data/tables/fighters/CharacterSkillSetTable.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/fighters/MasteryCostTable.h"
#include "data/tables/fighters/MasteryPassiveGroupTable.h"
#include "data/tables/fighters/MasteryStatGroupTable.h"
#include "data/tables/fighters/MasteryStatInfoGroupTable.h"
#include "data/tables/fighters/MasteryTable.h"
#include "data/tables/fighters/SkillTable.h"
#include "economy/fighters/CharacterCardManager.h"
#include "economy/fighters/FighterMasteryManager.h"

namespace {
using Grade = AccountTierGrade;
using Stat = FighterMasteryStatSlotType;

// Bronze has attack, hit points and a skill damage that those two cap. Silver has only attack, and Gold is missing.
// Every stat is worth 2.5 for each level, and that of the hit points 2.5 %.
class Mastery : public StagedWorld {
protected:
    Mastery()
    {
        using namespace TableData;
        CharacterProto fighter;
        fighter.characterIndex = 1;
        fighter.characterSkillSetIndex = 1;
        fighter.masteryGroupIndex = 1;
        fighter.masteryPassiveGroupIndex = 1;
        CharacterTable::SetRows({fighter});
        SetSkills();

        MasteryTable::SetRows({{1, 0, 1, Grade::Bronze, 1}, {2, 0, 1, Grade::Silver, 2}});
        MasteryStatGroupProto hitPoints = StatRow(1, 1, Stat::Hp);
        hitPoints.statType = decltype(hitPoints.statType)(FighterMasteryStatApplyType::Multiply);
        MasteryStatGroupTable::SetRows({hitPoints, StatRow(2, 1, Stat::Damage_Skill01, "1,x,3,2"),
                                        StatRow(3, 1, Stat::Attack), StatRow(4, 2, Stat::Attack)});
        std::vector<MasteryStatInfoGroupProto> values;
        for (int32_t level = 0; level <= 11; ++level)
            values.push_back({level + 1, 0, 1, level, std::to_string(level * 2.5)});
        MasteryStatInfoGroupTable::SetRows(values);
        MasteryCostTable::SetRows({{1, 0, 1, 0, MasteryEnchantCostType::Currency, 10001, 50}});
        MasteryPassiveGroupTable::SetRows({PassiveRow(11, 20), PassiveRow(12, 5)});

        m_card = std::make_shared<CharacterData::Character>(CharacterTable::Find(1));
        m_mastery = m_card->MasteryData;
        m_mastery->UpdateOpenFlag(true);
    }

    // The first active skill, 100, is linked to 101 and has the derived follow-up 102.
    static void SetSkills()
    {
        std::vector<SkillProto> skills(3);
        for (int32_t i = 0; i < 3; ++i) {
            skills[i].skillIndex = 100 + i;
            skills[i].skillDamageRLv1 = 1.5f;
            skills[i].activeSkillKind = decltype(SkillProto::activeSkillKind)(SkillKindType::Hit);
        }
        skills[0].linkedSkillIndex = 101;
        skills[0].derivedSkillIndex1 = 102;
        skills[0].coolTimeLv1 = 2;
        skills[2].activeSkillType = ActiveSkillType::Derived;
        TableData::SkillTable::SetRows(skills);

        CharacterSkillSetProto set;
        set.characterSkillSetIndex = 1;
        set.activeSkill1Index = 100;
        TableData::CharacterSkillSetTable::SetRows({set});
    }

    static MasteryStatGroupProto StatRow(int32_t index, int32_t group, Stat type, std::string cappedBy = "")
    {
        MasteryStatGroupProto row;
        row.masteryStatIndex = index;
        row.masteryStatGroupIndex = group;
        row.statMainType = type;
        row.statLevelType = cappedBy.empty() ? 1 : 2;
        row.statLevelType2 = std::move(cappedBy);
        row.statLevelMax = 10;
        row.statType = decltype(row.statType)(FighterMasteryStatApplyType::Addition);
        row.statInfoGroup = 1;
        row.masteryCostGroup = 1;
        return row;
    }

    static MasteryPassiveGroupProto PassiveRow(int32_t index, int32_t unlockLevel)
    {
        MasteryPassiveGroupProto row;
        row.masteryPassiveIndex = index;
        row.masteryPassiveGroupIndex = 1;
        row.passiveType = FighterMasteryPassiveType::GuardGauge;
        row.passiveValue = 250;
        row.unlockLevel = unlockLevel;
        row.calculationType = decltype(row.calculationType)(FighterMasteryStatApplyType::Multiply);
        return row;
    }

    std::shared_ptr<CharacterData::Character> m_card;
    std::shared_ptr<FighterMasteryData> m_mastery;
};

TEST_F(Mastery, SumsTheTiersUpToTheGradeWhileOpen)
{
    m_mastery->UpdateData(Grade::Bronze, Stat::Attack, 4);
    m_mastery->UpdateData(Grade::Silver, Stat::Attack, 2);
    m_mastery->UpdateData(Grade::Gold, Stat::Attack, 9);
    m_mastery->UpdateData(Grade::Bronze, Stat::Damage_Skill01, 5);
    EXPECT_EQ(m_mastery->GetValueString(Stat::Attack, Grade::Bronze), "+10");
    EXPECT_EQ(m_mastery->GetValueString(Stat::Attack, Grade::Diamond), "+15");
    EXPECT_EQ(m_mastery->GetValueString(Stat::Damage_Skill01, Grade::Bronze), "+12.5%");
    EXPECT_EQ(m_mastery->GetValueString(Stat::Defense, Grade::Diamond), "-");
    EXPECT_NEAR(float(m_mastery->GetTotalValue(Stat::Damage_Skill01, Grade::Bronze)), 0.125f, 1e-6f);

    m_mastery->UpdateOpenFlag(false);
    EXPECT_EQ(m_mastery->GetTotalValue(Stat::Attack, Grade::Diamond).RawValue(), 0);
}

TEST_F(Mastery, AControlStatIsCappedByTheLowestLinkedStat)
{
    m_mastery->UpdateData(Grade::Bronze, Stat::Attack, 4);
    m_mastery->UpdateData(Grade::Bronze, Stat::Hp, 7);
    m_mastery->UpdateLinkMaxLevel();
    const auto control = m_mastery->GetStatData(Stat::Damage_Skill01, Grade::Bronze);
    control->UpdateData(3);
    EXPECT_FALSE(control->IsLockEnchant());
    control->UpdateData(4);
    EXPECT_TRUE(control->IsLockEnchant());
    EXPECT_EQ(control->LevelString(), "4/4");
}

TEST_F(Mastery, AStatKnowsItsCostsAndItsEnd)
{
    const auto stat = m_mastery->GetStatData(Stat::Attack, Grade::Bronze);
    stat->UpdateData(-3);
    EXPECT_EQ(stat->Level, 0);
    EXPECT_EQ(stat->NextStatString(), "+2.5");
    const std::vector<FighterMasteryEnchantData> costs = stat->EnchantdataList();
    ASSERT_EQ(costs.size(), 3u);
    EXPECT_EQ(costs[0].CurrencyType, CurrencyType::FM);
    EXPECT_FALSE(costs[1].GoodsData);

    for (int32_t level : {10, INT32_MAX}) {
        stat->UpdateData(level);
        EXPECT_TRUE(stat->IsMaxLevel);
        EXPECT_EQ(stat->SuccessRateString(), "-%");
        EXPECT_TRUE(stat->EnchantdataList().empty());
    }
}

TEST_F(Mastery, TheBattleGetsTheSumAndTheEquippedPassive)
{
    m_mastery->UpdateData(Grade::Bronze, Stat::Attack, 4);
    m_mastery->UpdateData(Grade::Silver, Stat::Attack, 2);
    m_mastery->UpdateData(Grade::Bronze, Stat::Hp, 2);
    m_mastery->UpdateData(8, 8, 12);
    EXPECT_TRUE(m_mastery->PassiveDataList[0]->IsEquiped);
    EXPECT_TRUE(m_mastery->PassiveDataList[1]->IsLock);

    const FighterMasteryIngameData bonuses = m_mastery->GetIngameApplyData(Grade::Silver);
    EXPECT_EQ(bonuses.GetApplyStatData(Stat::Attack)->BattleStatType, BattleStat::AttackV);
    EXPECT_EQ(float(bonuses.GetApplyStatData(Stat::Attack)->Value()), 15);
    EXPECT_EQ(bonuses.GetApplyStatData(Stat::Hp)->BattleStatType, BattleStat::None);
    const FighterMasteryIngameData lower = m_mastery->GetIngameApplyData(Grade::Bronze);
    EXPECT_EQ(lower.GetApplyStatData(Stat::Hp)->BattleStatType, BattleStat::MaxHPR);
    EXPECT_NEAR(float(lower.GetApplyStatData(Stat::Hp)->Ratio()), 0.05f, 1e-6f);
    EXPECT_EQ(bonuses.GetPassiveRatio(FighterMasteryPassiveType::GuardGauge).RawValue(), 107374000);
    EXPECT_EQ(bonuses.GetPassiveValue(FighterMasteryPassiveType::GuardGauge).RawValue(), 0);
    EXPECT_EQ(bonuses.GetPassiveRatio(FighterMasteryPassiveType::ComboDamage).RawValue(), 0);
}

TEST_F(Mastery, OnlyThePlayersOwnCardEquipsItsFirstPassive)
{
    MyInfo::CharacterCardManager()->Initialize();
    m_mastery->UpdateData(5, 5, 0);
    EXPECT_TRUE(m_mastery->CheckPassiveUnlock(true));
    EXPECT_FALSE(FighterMasteryManager::SelectPassiveData);

    const auto card = MyInfo::CharacterCardManager()->GetCharacterCard(1);
    ASSERT_TRUE(card);
    card->MasteryData->UpdateData(4, 4, 0);
    EXPECT_FALSE(FighterMasteryManager::SelectPassiveData);
    card->MasteryData->UpdateData(5, 5, 0);
    EXPECT_EQ(FighterMasteryManager::SelectPassiveData, card->MasteryData->PassiveDataList[0]);
}

TEST_F(Mastery, ASkillSharesItsBonusWithItsDerivedFollowUp)
{
    m_texts["System.Corvane.SkillList.DMG.Text1.Name"] = "{0}";
    m_mastery->UpdateData(Grade::Bronze, Stat::Damage_Skill01, 4);
    const GameData::SkillData root(TableData::SkillTable::Find(100), true, -1, m_card.get(), Grade::Bronze);
    EXPECT_EQ(root.DescDamageOnly, "150<color=#FFE589>(+5)</color>");
    EXPECT_EQ(root.CoolTimeString, "2s");

    const auto linked = root.GetLinkSkillDataList(m_card.get(), Grade::Bronze);
    ASSERT_EQ(linked.size(), 2u);
    EXPECT_EQ(linked[0]->DescDamageOnly, "150<color=#FFE589>(+10)</color>");
    EXPECT_EQ(linked[0]->CoolTimeString, "");
    EXPECT_EQ(linked[1]->DescDamageOnly, "150<color=#FFE589>(+5)</color>");
    EXPECT_EQ(root.GetLinkSkillDataList(nullptr, Grade::Bronze)[0]->DescDamageOnly, "150");
}
} // namespace
