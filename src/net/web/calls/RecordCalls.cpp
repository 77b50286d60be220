#include "net/web/calls/RecordCalls.h"

#include "data/messages/BattleMessages.h"
#include "data/messages/HistoryMessages.h"
#include "data/messages/RankingMessages.h"
#include "data/model/profile/BattleHistoryData.h"
#include "net/web/Post.h"
#include "net/web/calls/MmrRanking.h"

namespace {
// The current season comes from the server, so the length of the history needs a bound.
constexpr int32_t MostListedSeasons = 10000;

MmrRanking ParseMmrRanking(const MmrRankingResponse& reply)
{
    std::vector<GameData::RankingData> players;
    for (const RankingInfo& player : reply.currentRankingInfos)
        players.emplace_back(player);
    return {.players = std::move(players),
            .own = GameData::RankingData(reply.myCurrentRankingInfo),
            .nextSeasonStartTime = reply.nextSeasonStartTime};
}

RecordCalls::HistoryList ParseSingleBattleHistoryInfo(const SingleBattleHistoryResponse& reply)
{
    RecordCalls::HistoryList list;
    for (const auto& battle : reply.SingleBattleHistoryList)
        list.emplace_back(battle, static_cast<int32_t>(list.size()));
    return list;
}

RecordCalls::HistoryList ParseTeamBattleHistoryInfo(const TeamBattleHistoryResponse& reply)
{
    return {reply.TeamBattleHistoryList.begin(), reply.TeamBattleHistoryList.end()};
}

std::vector<seasonInfo> ParseSeasonBattleHistoryInfo(const SeasonBattleHistoryResponse& reply, int32_t currentSeason)
{
    std::vector<seasonInfo> seasons;
    for (int32_t season = currentSeason; season >= 1 && std::ssize(seasons) < MostListedSeasons; --season)
        seasons.push_back({.season = season});
    for (const seasonInfo& played : reply.SeasonInfoList) {
        const auto found = std::ranges::find(seasons, played.season, &seasonInfo::season);
        if (found != seasons.end())
            *found = played;
    }
    return seasons;
}

// Serves the team match too.
RecordCalls::MatchRecord Parse_SingleMatchRead(const SingleMatchReadResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    return {reply.SingleMatch.SinglePointCount, reply.SingleMatch.SingleMatchScore, reply.SingleMatch.WinCount};
}
} // namespace

WebCall RecordCalls::SendMmrRanking(int32_t season, int32_t tierIndex, int32_t page, Then<MmrRanking> then)
{
    return Post("rank/mmrRanking", MmrRankingReqeust{.targetSeason = season, .tierIndex = tierIndex, .pageNo = page},
                Apply(ParseMmrRanking, std::move(then)));
}

WebCall RecordCalls::SendFavoriteFighter(int32_t season, int64_t targetUsn, int32_t tierIndex,
                                         Then<const FavoriteFighterResponse&> then)
{
    return Post("player/favoriteFighter",
                FavoriteFighterRequest{.targetSeason = season, .targetUsn = targetUsn, .tierIndex = tierIndex},
                HandOver(std::move(then)));
}

WebCall RecordCalls::SendSingleBattleHistoryInfo(int32_t season, int32_t page, int32_t modeIndex, int64_t targetUsn,
                                                 Then<HistoryList> then)
{
    const SingleBattleHistoryRequest request{
        .season = season, .pageNo = page, .modeIndex = modeIndex, .targetUsn = targetUsn};
    return Post("player/singleBattleHistoryInfo", request, Apply(ParseSingleBattleHistoryInfo, std::move(then)));
}

WebCall RecordCalls::SendTeamBattleHistoryInfo(int32_t season, int32_t page, int32_t modeIndex, int64_t targetUsn,
                                               Then<HistoryList> then)
{
    const TeamBattleHistoryRequest request{
        .season = season, .pageNo = page, .modeIndex = modeIndex, .targetUsn = targetUsn};
    return Post("player/teamBattleHistoryInfo", request, Apply(ParseTeamBattleHistoryInfo, std::move(then)));
}

WebCall RecordCalls::SendSeasonBattleHistoryInfo(int64_t targetUsn, int32_t currentSeason,
                                                 Then<std::vector<seasonInfo>> then)
{
    const auto receive = [currentSeason, then = std::move(then)](const SeasonBattleHistoryResponse& reply) {
        then(ParseSeasonBattleHistoryInfo(reply, currentSeason));
    };
    return Post("player/seasonHistoryInfo", SeasonBattleHistoryInfoRequest{.targetUsn = targetUsn},
                OnReply<SeasonBattleHistoryResponse>(receive));
}

static WebCall PostMatchRead(std::string_view path, Then<RecordCalls::MatchRecord> then)
{
    const auto receive = [then = std::move(then)](const SingleMatchReadResponse& reply) {
        then(reply.ResultCode == 0 ? Parse_SingleMatchRead(reply) : RecordCalls::MatchRecord());
    };
    return Post(path, BareRequest{}, OnAnyReply<SingleMatchReadResponse>(receive),
                {.showIndicator = false, .showRetryPopup = false});
}

WebCall RecordCalls::Send_SingleMatchRead(Then<MatchRecord> then)
{
    return PostMatchRead("battle/battleSingleBattleRead", std::move(then));
}

WebCall RecordCalls::Send_TeamMatchRead(Then<MatchRecord> then)
{
    return PostMatchRead("battle/battleTeamBattleRead", std::move(then));
}

std::vector<int32_t> RecordCalls::ParseFavoriteFighter(const FavoriteFighterResponse& reply)
{
    std::vector<int32_t> fighters;
    for (const FavoriteFighter& favorite : reply.favoriteFighterList)
        fighters.push_back(favorite.fighterIndex);
    return fighters;
}
