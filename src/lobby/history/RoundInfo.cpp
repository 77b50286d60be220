#include "lobby/history/RoundInfo.h"

#include "core/ids/account.h"
#include "data/model/profile/BattleHistoryData.h"

namespace round_info {
constexpr int32_t LastSlot = 2;
constexpr int32_t MostWinnersRounds = 5;

// The record doesn't say which round was the extra round, but the rounds before it do. A draw counts as a win for both.
bool IsAfterTie(const GameData::BattleHistoryData& battle, int32_t round)
{
    // So many wins end a match, unless both sides have them: then an extra round follows.
    const int32_t winsToEnd = battle.HistoryType == BattleHistoryType::Team ? 3 : 2;
    const auto earlier = std::span(battle.RoundData).first(round);
    const auto hasEnoughWins = [&](auto result) {
        return std::ranges::count_if(earlier, [&](const BattleHistoryWEBData::RoundData& results) {
                   const auto own = static_cast<BattleResultType>(results.*result);
                   return own == BattleResultType::Win || own == BattleResultType::Draw;
               }) >= winsToEnd;
    };
    using Results = BattleHistoryWEBData::RoundData;
    return hasEnoughWins(&Results::MyRoundResult) && hasEnoughWins(&Results::TargetRoundResult);
}

RoundInfo::Side SideOf(const GameData::BattleHistoryData& battle, bool isLeft, int32_t round, int32_t slot)
{
    const bool isMine = isLeft == battle.MyPositionLeft;
    const BattleHistoryWEBData::RoundData& results = battle.RoundData[round];
    RoundInfo::Side side{static_cast<BattleResultType>(isMine ? results.MyRoundResult : results.TargetRoundResult)};
    if (const auto* member = (isMine ? battle.MyTeamInfo : battle.OtherTeamInfo).GetCharacterInfo(slot)) {
        side.characterIndex = member->CharacterIndex;
        side.nickName = member->NickName;
        side.tierGrade = static_cast<AccountTierGrade>(member->Tier);
    }
    return side;
}

RoundInfo::Side WithoutPlayer(const RoundInfo::Side& side)
{
    return {side.result, side.characterIndex};
}
} // namespace round_info

std::vector<RoundInfo> RoundInfo::SetRoundMatchInfo(const GameData::BattleHistoryData& battle)
{
    using namespace round_info;
    std::vector<RoundInfo> rounds;
    for (int32_t round = 0; round < std::ssize(battle.RoundData); ++round) {
        const int32_t slot = std::min(round, LastSlot);
        rounds.push_back({.IsEmpty = false,
                          .Order = round + 1,
                          .IsExtra = round > LastSlot || IsAfterTie(battle, round),
                          .Left = WithoutPlayer(SideOf(battle, /*isLeft=*/true, round, slot)),
                          .Right = WithoutPlayer(SideOf(battle, /*isLeft=*/false, round, slot))});
    }
    return rounds;
}

std::vector<RoundInfo> RoundInfo::SetWinnersMatchInfo(const GameData::BattleHistoryData& battle)
{
    using namespace round_info;
    std::vector<RoundInfo> rounds;
    int32_t leftSlot = 0;
    int32_t rightSlot = 0;
    for (int32_t round = 0; round < std::ssize(battle.RoundData); ++round) {
        const bool isExtra = round >= MostWinnersRounds || IsAfterTie(battle, round);
        if (isExtra)
            leftSlot = rightSlot = LastSlot;
        rounds.push_back({.IsEmpty = false,
                          .Order = round + 1,
                          .IsExtra = isExtra,
                          .Left = SideOf(battle, /*isLeft=*/true, round, leftSlot),
                          .Right = SideOf(battle, /*isLeft=*/false, round, rightSlot)});
        leftSlot += rounds.back().Left.result != BattleResultType::Win;
        rightSlot += rounds.back().Right.result != BattleResultType::Win;
    }
    return rounds;
}
