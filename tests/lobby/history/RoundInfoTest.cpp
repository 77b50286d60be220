#include "data/model/profile/BattleHistoryData.h"
#include "lobby/history/RoundInfo.h"

#include <gtest/gtest.h>

TEST(RoundInfo, FollowsTheFightersThroughTheRounds)
{
    struct Case {
        const char* what;
        bool winnerStays;
        bool isOwnerLeft;

        // As BattleResultType: 0 is a loss, 1 a win and 2 a draw.
        std::vector<int32_t> ownerResults;

        std::vector<int32_t> left, right;
        int32_t extraRounds;
        bool isTeamMatch = winnerStays;
    };

    const Case cases[] = {
        {"both change, and the last ones fight the extra round",
         false,
         true,
         {1, 0, 1, 0},
         {1, 2, 3, 3},
         {4, 5, 6, 6},
         1},
        {"the winner stays", true, true, {1, 1, 0, 0, 0}, {1, 1, 1, 2, 3}, {4, 5, 6, 6, 6}, 0},
        {"the owner on the right", true, false, {1, 0}, {4, 5}, {1, 1}, 0},
        {"two draws make the third round the extra round", false, true, {2, 2, 1}, {1, 2, 3}, {4, 5, 6}, 1},
        {"two draws don't end a team match", false, true, {2, 2, 1}, {1, 2, 3}, {4, 5, 6}, 0, true},
        {"the last ones fight again after three draws", true, true, {2, 2, 2, 1}, {1, 2, 3, 3}, {4, 5, 6, 6}, 1},
        {"more rounds than fighters", true, true, {1, 1, 1, 1}, {1, 1, 1, 1}, {4, 5, 6, 0}, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        BattleHistoryWEBData::SingleBattleHistory record{.Position = c.isOwnerLeft ? 1 : 2,
                                                         .CharacterIndex1 = 1,
                                                         .CharacterIndex2 = 2,
                                                         .CharacterIndex3 = 3,
                                                         .TargetCharacterIndex1 = 4,
                                                         .TargetCharacterIndex2 = 5,
                                                         .TargetCharacterIndex3 = 6};
        for (const int32_t result : c.ownerResults)
            record.RoundData.push_back({result, result == 2 ? 2 : 1 - result});
        GameData::BattleHistoryData battle(record, 0);
        battle.HistoryType = c.isTeamMatch ? BattleHistoryType::Team : BattleHistoryType::Single;
        const auto rounds =
            c.winnerStays ? RoundInfo::SetWinnersMatchInfo(battle) : RoundInfo::SetRoundMatchInfo(battle);
        std::vector<int32_t> left;
        std::vector<int32_t> right;
        for (const RoundInfo& round : rounds) {
            left.push_back(round.Left.characterIndex);
            right.push_back(round.Right.characterIndex);
        }
        EXPECT_EQ(left, c.left);
        EXPECT_EQ(right, c.right);
        EXPECT_EQ(std::ranges::count(rounds, true, &RoundInfo::IsExtra), c.extraRounds);
    }
}
