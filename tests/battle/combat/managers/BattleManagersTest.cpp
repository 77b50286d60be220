#include "battle/combat/managers/CharacterManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/managers/TeamManager.h"
#include "battle/entities/fighter/Team.h"
#include "data/model/account/MyInfo.h"

#include <gtest/gtest.h>

TEST(BattleTeams, EachSideIsFoundOnlyAsItself)
{
    InGameManager* battle = InGameManager::Instance();
    EXPECT_EQ(battle->currentControlTeam(), nullptr);
    Team* theirs = TeamManager::CreateTeam("Theirs", nullptr);
    Team* mine = TeamManager::CreateTeam("Mine", nullptr);
    MyInfo::Instance()->MyTeam = mine;
    EXPECT_NE(mine->groupID(), theirs->groupID());

    battle->AddTeam(theirs, false);
    EXPECT_EQ(battle->currentControlTeam(), nullptr);
    battle->AddTeam(mine, true);
    battle->AddTeam(theirs, true);
    EXPECT_EQ(battle->currentControlTeam(), mine);
    EXPECT_EQ(battle->currentOtherTeam(), theirs);
}

TEST(BattleTeams, ANewBattleNeverGetsARemovedTeam)
{
    Team* first = TeamManager::CreateTeam("Mine", nullptr);
    EXPECT_EQ(TeamManager::CreateTeam("Mine", nullptr), first);
    CharacterManager::Instance()->RemoveAll();
    EXPECT_NE(TeamManager::CreateTeam("Mine", nullptr), first);
}

TEST(BattleClock, IsSetUpOnceForEachRound)
{
    InGameManager* battle = InGameManager::Instance();
    int32_t starts = 0;
    battle->InitTime.Add(battle, [&] { ++starts; });
    battle->StartGameTime();
    battle->PauseGameTime();
    battle->StartGameTime();
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(battle->IsPauseGameTime);

    battle->SetGameEnd(true);
    battle->StartGameTime();
    EXPECT_EQ(starts, 2);
    EXPECT_FALSE(battle->IsPauseGameTime);
}
