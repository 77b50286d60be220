// The rules of past matches: they are entered after each match, and listed for the player.
#include "servers/web/rules/HistoryRules.h"

#include "core/ids.h"
#include "core/ids/account.h"
#include "data/messages/HistoryMessages.h"
#include "servers/web/Pages.h"
#include "servers/web/Settings.h"
#include "servers/web/WebRule.h"

#include <chrono>
#include <map>

namespace servers {
namespace match_history {
using Single = BattleHistoryWEBData::SingleBattleHistory;
using Team = BattleHistoryWEBData::TeamBattleHistory;

constexpr const char* Feature = "history";
constexpr size_t MostKept = 100;

// The latest match comes first.
struct History {
    std::vector<Single> singles;
    std::vector<Team> teams;
    FIELDS(History, singles, teams)
};

int32_t ResultFor(size_t side, std::optional<size_t> winner)
{
    if (!winner)
        return static_cast<int32_t>(BattleResultType::Draw);
    return static_cast<int32_t>(winner == side ? BattleResultType::Win : BattleResultType::Lose);
}

// Makes a record with what single matches and team matches have in common.
template <class Record>
Record NewRecord(const Call& call, const HistoryEntry& entry)
{
    const Match& match = entry.match;
    Record record;
    record.modeIndex = match.modeIndex;
    record.Season = call.account.season.season;
    record.Position = static_cast<int32_t>(entry.player.side) + 1;
    const bool hasLostByLeaving = match.winner && entry.player.hasDroppedOut;
    record.BattleResult = hasLostByLeaving ? static_cast<int32_t>(BattleResultType::Disconnect)
                                           : ResultFor(entry.player.side, match.winner);
    record.fm = entry.fm;
    record.CreateTime = entry.time;
    record.ReplayFileName = entry.replayFileName;
    for (const Match::Round& round : match.rounds)
        record.RoundData.push_back({ResultFor(entry.player.side, round.winner),
                                    ResultFor(1 - entry.player.side, round.winner),
                                    round.endFrame / match.framesPerSecond});
    return record;
}

// A replay sends the fighters in as the record lists them.
Single SingleRecord(const Call& call, const HistoryEntry& entry)
{
    Single record = NewRecord<Single>(call, entry);
    const auto mine = entry.match.sides[entry.player.side].LineUp();
    record.AccountID = mine[0].accountId;
    record.NickName = mine[0].nickname;
    record.myTier = mine[0].tierGrade;
    record.CharacterIndex1 = mine[0].fighter;
    record.CharacterIndex2 = mine[1].fighter;
    record.CharacterIndex3 = mine[2].fighter;
    record.CharacterLevel1 = record.CharacterLevel2 = record.CharacterLevel3 = 1;

    const auto other = entry.match.sides[1 - entry.player.side].LineUp();
    record.TargeUsn = other[0].usn;
    record.TargetAccountID = other[0].accountId;
    record.TargetNickName = other[0].nickname;
    record.targetTier = other[0].tierGrade;
    record.TargetCharacterIndex1 = other[0].fighter;
    record.TargetCharacterIndex2 = other[1].fighter;
    record.TargetCharacterIndex3 = other[2].fighter;
    record.TargetCharacterLevel1 = record.TargetCharacterLevel2 = record.TargetCharacterLevel3 = 1;
    return record;
}

std::vector<BattleHistoryWEBData::TeamInfo> MembersOf(const Match::Side& side)
{
    std::vector<BattleHistoryWEBData::TeamInfo> members;
    for (const Match::Slot& slot : side.slots)
        members.push_back({.PlayInfo = slot.order,
                           .AccountId = slot.accountId,
                           .CharacterIndex = slot.fighter,
                           .CharacterLevel = 1,
                           .Tier = slot.tierGrade,
                           .Usn = slot.usn,
                           .NickName = slot.nickname});
    return members;
}

Team TeamRecord(const Call& call, const HistoryEntry& entry)
{
    Team record = NewRecord<Team>(call, entry);
    record.MyTeamInfo = MembersOf(entry.match.sides[entry.player.side]);
    record.TargetTeamInfo = MembersOf(entry.match.sides[1 - entry.player.side]);
    return record;
}

template <class Record>
void Prepend(std::vector<Record>& records, Record record)
{
    records.insert(records.begin(), std::move(record));
    records.resize(std::min(records.size(), MostKept));
}

// Anybody may read anybody's history.
template <class Record, class Request>
std::vector<Record> RecordsFor(const Call& call, const Request& request, std::vector<Record> History::* list)
{
    const int64_t usn = request.targetUsn != 0 ? request.targetUsn : call.account.usn;
    const auto owner = std::ranges::find(call.accounts, usn, &Account::usn);
    if (owner == call.accounts.end())
        return {};
    std::vector<Record> records = owner->template Load<History>(Feature).*list;
    std::erase_if(records, [&](const Record& record) {
        return record.modeIndex != request.modeIndex || record.Season != request.season;
    });
    return PageOf(records, request.pageNo, PositiveSetting(call.tables, ConfigType::BattleHistoryCount, 20));
}

SingleBattleHistoryResponse Singles(Call& call, const SingleBattleHistoryRequest& request)
{
    return {.SingleBattleHistoryList = RecordsFor(call, request, &History::singles)};
}

TeamBattleHistoryResponse Teams(Call& call, const TeamBattleHistoryRequest& request)
{
    return {.TeamBattleHistoryList = RecordsFor(call, request, &History::teams)};
}

const bool s_registered = AddWebRules({
    {"player/singleBattleHistoryInfo", Singles},
    {"player/teamBattleHistoryInfo", Teams},
});
} // namespace match_history

void AddToHistory(Call& call, const HistoryEntry& entry)
{
    auto history = call.account.Load<match_history::History>(match_history::Feature);
    if (entry.match.isTeamMatch)
        match_history::Prepend(history.teams, match_history::TeamRecord(call, entry));
    else
        match_history::Prepend(history.singles, match_history::SingleRecord(call, entry));
    call.account.Store(match_history::Feature, history);
}

// The folder is named after the year and the month, which has no leading zero.
std::string ReplayPath(int64_t time, const std::string& fileName)
{
    using namespace std::chrono;
    const year_month_day date(floor<days>(sys_time<milliseconds>(milliseconds(time))));
    return fmt::format("{}{}/{}", static_cast<int>(date.year()), static_cast<unsigned>(date.month()), fileName);
}

std::set<std::string> ReplaysOf(const Account& player)
{
    const auto history = player.Load<match_history::History>(match_history::Feature);
    std::set<std::string> paths;
    for (const auto& match : history.singles)
        paths.insert(ReplayPath(match.CreateTime, match.ReplayFileName));
    for (const auto& match : history.teams)
        paths.insert(ReplayPath(match.CreateTime, match.ReplayFileName));
    return paths;
}

std::vector<int32_t> FavoriteFightersOf(const Account& player, int32_t season)
{
    const auto history = player.Load<match_history::History>(match_history::Feature);
    std::map<int32_t, int32_t> picks;
    for (const auto& match : history.singles)
        if (match.Season == season)
            for (const int32_t fighter : {match.CharacterIndex1, match.CharacterIndex2, match.CharacterIndex3})
                ++picks[fighter];
    for (const auto& match : history.teams)
        if (match.Season == season)
            for (const BattleHistoryWEBData::TeamInfo& member : match.MyTeamInfo)
                if (member.Usn == player.usn)
                    ++picks[member.CharacterIndex];

    std::vector<int32_t> fighters;
    for (const auto& [fighter, count] : picks)
        fighters.push_back(fighter);
    std::ranges::stable_sort(fighters, std::greater(), [&](int32_t fighter) { return picks[fighter]; });
    return fighters;
}
} // namespace servers
