#include "battle/combat/controllers/CharacterBattleController.h"
#include "battle/combat/skills/Skill.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/tables.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/model/mastery/FighterMasteryData.h"
#include "data/model/mastery/JewelIngameData.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "data/model/skills/Model_SkillPreview.h"
#include "data/model/skills/SkillData.h"
#include "data/tables/fighters/SkillTable.h"
#include "net/realtime/records.pb.h"
#include "tests/battle/support/ScriptedFight.h"
#include "unused/data/PlayFighterInfo.h"

#include <gmock/gmock.h>

namespace {
// Sends what the match server would: a level for the attack and for the third skill's damage, in one tier.
void AddMasteryTier(TAV::C2S::Protocol::MatchSkillChar& fighter, AccountTierGrade grade, int32_t level)
{
    auto* tier = fighter.add_skill_tier_list();
    tier->set_skill_tier(static_cast<int32_t>(grade));
    for (auto type : {FighterMasteryStatSlotType::Attack, FighterMasteryStatSlotType::Damage_Skill03}) {
        auto* stat = tier->add_skill_level_list();
        stat->set_skill_index(static_cast<int32_t>(type));
        stat->set_skill_level(level);
    }
}

// In the content a level adds 10 to the attack, or 0.01 to a skill's damage ratio. A jewel adds 10 % for each level,
// and the first passive 5 % of attack.
TEST(FighterInBattle, GetsTheBonusesOfItsOwnerOnceHoweverOftenItIsRefreshed)
{
    ScriptedFight fight({Fighter::Ash, Fighter::Ash});
    Multi_DuelModeModel duel(ModeType::Multi_SingleMatch);
    auto& owner = duel.MatchSkillList.emplace_back();
    owner.set_account_id("left");
    auto& mastery = *owner.add_skill_char_list();
    mastery.set_char_index(static_cast<int32_t>(Fighter::Ash));
    mastery.set_passive_index(1);
    AddMasteryTier(mastery, AccountTierGrade::Bronze, 1);
    AddMasteryTier(mastery, AccountTierGrade::Silver, 2);
    for (const char* account : {"left", "right"}) {
        auto& jewels = duel.MatchJewelryList.emplace_back();
        jewels.set_account_id(account);
        jewels.set_stat1(2);
    }

    for (Character* fighter : {&fight.Left(), &fight.Right()}) {
        duel.ApplyMasteryData(*fighter);
        duel.ApplyJewelData(*fighter);
        fighter->ResetStats();
        fighter->ResetStats();
    }
    EXPECT_NEAR(float(fight.Left().Stats()->GetAppend(BattleStat::AttackV)), 30 + 6, 0.001f);
    EXPECT_NEAR(float(fight.Left().Stats()->GetAppend(BattleStat::AttackR)), 0.05f, 0.001f);

    const auto damageBonus = [&](SkillSlotType slot) {
        const Skill* skill = fight.Left().BattleController()->GetSkillBySlotType(slot);
        return skill ? float(skill->SkillDamageIncV) : NAN;
    };
    EXPECT_NEAR(damageBonus(SkillSlotType::ActiveSkill_3), 0.03f, 0.0001f);
    EXPECT_EQ(damageBonus(SkillSlotType::ActiveSkill_1), 0);

    // Jewels only amplify a mastery.
    EXPECT_EQ(float(fight.Right().Stats()->GetAppend(BattleStat::AttackV)), 0);
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}

// The share that the defence takes off a blow is rounded.
TEST(FighterInBattle, IsHurtLessWithEachLevelOfTheDefenceJewel)
{
    using enum FighterMasteryStatSlotType;
    ScriptedFight fight;
    Character& fighter = fight.Left();
    FighterMasteryData& mastery = *fighter.CharacterData()->MasteryData;
    mastery.UpdateOpenFlag(true);
    mastery.UpdateData(AccountTierGrade::Bronze, Defense, 3);
    fighter.InitializeMastery(AccountTierGrade::Bronze);

    float before = 0;
    for (int32_t level = 0; level <= 3; ++level) {
        const auto jewels = std::make_shared<JewelIngameData>();
        jewels->AddData({Defense, AccountJewelStatType::Defence, level});
        fighter.InitializeJewel(jewels);
        fighter.ResetStats();
        const auto share = float(Battle::CalculateDefense(&fight.Right(), &fighter));
        EXPECT_GT(share, before) << "level " << level;
        before = share;
    }
}

// Returns the bonus in a text such as "Damage 60(+5)%".
float ShownBonus(const GameData::SkillData& skill)
{
    const size_t at = skill.DescDamageOnly.find("(+");
    return at == std::string::npos ? 0 : std::strtof(skill.DescDamageOnly.c_str() + at + 2, nullptr);
}

TEST(FighterInBattle, GetsTheDamageBonusThatTheListOfSkillsShows)
{
    constexpr AccountTierGrade Tier = AccountTierGrade::Bronze;
    for (const Fighter who :
         {Fighter::Ash, Fighter::Bolt, Fighter::Slate, Fighter::Wren, Fighter::Pike, Fighter::Moss}) {
        ScriptedFight fight({who, who});
        Character& fighter = fight.Left();
        CharacterData::Character* card = fighter.CharacterData();
        card->MasteryData->UpdateOpenFlag(true);
        for (int32_t stat = 1; stat <= 7; ++stat)
            card->MasteryData->UpdateData(Tier, static_cast<FighterMasteryStatSlotType>(stat), 1);
        fighter.InitializeMastery(Tier);

        const auto& skills = fighter.BattleController()->skillList();
        for (const Skill* root : skills) {
            const SkillProto* row = TableData::SkillTable::Find(root->tableIndex());
            if (!row || root->RootSkill() != root)
                continue;
            SCOPED_TRACE(root->SkillName());
            const GameData::SkillData entry(row, true, -1, card, Tier);
            float shown = ShownBonus(entry);
            for (const auto& followUp : entry.GetLinkSkillDataList(card, Tier))
                shown += ShownBonus(*followUp);

            // The list has only the first blow of the combo.
            float given = 0;
            for (const Skill* skill : skills)
                if (skill == root || (skill->RootSkill() == root && !root->IsCombo()))
                    given += skill->DamageRatio() > skill->SkillDamageIncV ? float(skill->SkillDamageIncV) * 100 : 0;
            EXPECT_NEAR(shown, given, 0.01f);
        }
    }
}

TEST(FighterInBattle, ThePreviewBuildsAFighterWithATeamAndADummyWithout)
{
    ScriptedFight fight({Fighter::Slate, Fighter::Ash});
    Model_SkillPreview preview(static_cast<int32_t>(Fighter::Slate));
    preview.CreateMyCharacter(preview.CharacterIndex);
    preview.CreateOtherCharacter(preview.OtherCharacterIndex());
    ASSERT_TRUE(preview.MyCharacter && preview.OtherCharacter);

    const PlayFighterInfo team(preview.MyCharacter->Team.Get());
    ASSERT_EQ(team.characterList.size(), 1u);
    EXPECT_EQ(team.characterList[0].characterIndex, preview.CharacterIndex);
    EXPECT_FALSE(preview.OtherCharacter->Team);
    for (Character* fighter : {preview.MyCharacter.Get(), preview.OtherCharacter.Get()}) {
        EXPECT_EQ(fighter->currentHp(), 100);
        EXPECT_EQ(fighter->limitMinimumHp, 1);
    }
    EXPECT_THAT(fight.errors, testing::IsEmpty());
}
} // namespace
