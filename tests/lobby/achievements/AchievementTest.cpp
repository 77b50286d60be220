#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/lobby.h"
#include "data/messages/CommonRecords.h"
#include "data/model/account/MyInfo.h"
#include "data/model/achievements/AchievementCategoryData.h"
#include "data/model/events/EventAchievementData.h"
#include "data/model/match/InGameData.h"
#include "data/model/match/InGameFighterData.h"
#include "data/tables/events/AchievementProto.h"
#include "data/tables/events/EventAchievementTable.h"
#include "lobby/achievements/AchievementManager.h"
#include "lobby/achievements/AchievementUpdateChecker.h"
#include "lobby/frame/NewMarkManager.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
struct Achievements : testing::Test {
    void SetUp() override
    {
        StartWithContent();
        GameDefine::UpdateServerTime(1'800'000'000'000);
        MyInfo::Account()->AccountID = "P00001";
        manager = AchievementManager::Instance();
        manager->Initialize();
    }

    void TearDown() override { Application::Reset(); }

    void Apply(int32_t index, int32_t count, int64_t claimTime = 0)
    {
        manager->UpdateData({.AchievementIndex = index, .ProcessCount = count, .RewardGiveTime = claimTime});
    }

    // Adds a round against fighter 2, with one strike and a combo of five hits.
    static InGameFighterData& AddRound(InGameData& battle, const char* account, int32_t fighter, eGameResult result,
                                       float seconds)
    {
        InGameRoundData round(battle.Count() + 1);
        round.PlayTime = seconds;
        round.OtherFighterData = std::make_shared<InGameFighterData>();
        round.OtherFighterData->Index = 2;
        round.MyFighterData = std::make_shared<InGameFighterData>();
        InGameFighterData& own = *round.MyFighterData;
        own.AccountID = account;
        own.Index = fighter;
        own.Result = result;
        own.AddSkillUse(101, SkillKindType::Hit, AchievementInGameAction::Skill);
        own.AddComboData();
        own.SetComboData(5);
        battle.AddRoundData(std::move(round));
        return own;
    }

    AchievementManager* manager = nullptr;
};
} // namespace

TEST_F(Achievements, OnlyTheOwnRoundsOfABattleCount)
{
    InGameData battle(false);
    battle.SetResult(eGameResult::Win);
    AddRound(battle, "P00001", 1, eGameResult::Win, 30).IsPerpectKO = true;
    AddRound(battle, "P00001", 3, eGameResult::Win, 30.5f);
    AddRound(battle, "P00001", 1, eGameResult::Lose, 10);
    AddRound(battle, "P00002", 1, eGameResult::Win, 10).IsPerpectKO = true;

    struct Case {
        const char* what;
        AchievementType type;
        int32_t value2, value3, value4, count;
    };

    using enum AchievementType;
    const Case cases[] = {
        {"a teammate's perfect round", InGamePerpect, 0, 0, 0, 1},
        {"the time limit is included", InGameRoundWinInTime, 0, 0, 30, 1},
        {"actions of one fighter, won or lost", InGameActionFighter, 0, 1, 0, 2},
        {"another opponent", InGameActionFighterToFighter, 4, 1, 0, 0},
        {"a pairing must be won", InGameRoundFighterToFighter, 2, 0, 0, 1},
        {"combos of just the length", InGameComboCount, 0, 0, 5, 3},
        {"a match counts once", InGameWinOnlyUseSkill, 0, 1, 0, 1},
        {"another fighter took part", InGameWinOnlyUseSkillFighter, 0, 1, 0, 0},
        {"a kind that was used", InGameRoundWinNoUseSkillFighter, 0, 1, 0, 0},
        {"a skill is no kind", InGameRoundWinOnlyUseSkillIndexFighter, 0, 101, 0, 1},
        {"a match is no practice", PracticeModePlay, 0, 0, 0, 0},
    };
    for (const Case& c : cases) {
        const AchievementProto goal{.achievementType = c.type,
                                    .achievementValue01 = 1,
                                    .achievementValue02 = c.value2,
                                    .achievementValue03 = c.value3,
                                    .achievementValue04 = c.value4};
        EXPECT_EQ(AchievementUpdateChecker::CheckInGame(goal, battle), c.count) << c.what;
    }

    battle.RoundDataList.erase(battle.RoundDataList.begin(), battle.RoundDataList.end() - 1);
    const AchievementProto strikesOnly{.achievementType = InGameWinOnlyUseSkill, .achievementValue03 = 1};
    EXPECT_EQ(AchievementUpdateChecker::CheckInGame(strikesOnly, battle), 0) << "the player fought no round";
}

TEST_F(Achievements, TrophiesAndRedDotsFollowTheRecords)
{
    const auto hasDot = [](NewMarkUIType type) { return NewMarkManager::Instance()->GetNewMarkState(type); };
    const AchievementTrophyData& bronze = *manager->GetTrophyData(3);

    Apply(90101, 3);
    Apply(777, 1);
    EXPECT_EQ(bronze.Count, 0);
    EXPECT_TRUE(hasDot(NewMarkUIType::EventAchievement));
    EXPECT_FALSE(hasDot(NewMarkUIType::Achievement));

    Apply(20101, 5);
    Apply(20101, 5);
    EXPECT_EQ(bronze.Count, 1);
    EXPECT_TRUE(hasDot(NewMarkUIType::Achievement));
    EXPECT_TRUE(manager->GetDataByIndex(20102)->ShowUnlock);

    Apply(20101, 5, 1);
    EXPECT_EQ(bronze.Count, 1);
    EXPECT_FALSE(hasDot(NewMarkUIType::Achievement));

    Apply(20101, 0);
    EXPECT_EQ(bronze.Count, 0);
}

TEST_F(Achievements, AnEventThatComesAgainShowsItsProgress)
{
    TableData::EventAchievementTable::SetRows({{.eventAchievementIndex = 1, .achievementGroupIndex = 901},
                                               {.eventAchievementIndex = 2, .achievementGroupIndex = 901}});
    manager->Initialize();
    Apply(90101, 3);
    EXPECT_EQ(manager->GetEventData(2)->GetAchievementData(90101)->ProgressCount, 3);
}

TEST_F(Achievements, TheLobbyShowsTheDefaultGoalAndThePinnedGroup)
{
    manager->SetPinGroupData(manager->GetGroupDataByIndex(201));
    manager->Initialize();
    Apply(10101, 2);
    Apply(20101, 5, 1);
    const auto goals = manager->GetLobbyDataList();
    ASSERT_EQ(goals.size(), 2u);
    EXPECT_EQ(goals[0]->Index(), 10102);
    EXPECT_EQ(goals[1]->Index(), 20102);

    LocalPrefsManager::SetAchievementGroupPinData(777);
    manager->Initialize();
    EXPECT_EQ(LocalPrefsManager::GetAchievementGroupPinData(), 0);
}
