// The rules of profiles and rankings. Besides the accounts, every tier holds a few made-up rivals.
#include "servers/web/rules/ProfileRules.h"

#include "core/ids/goods.h"
#include "data/messages/HistoryMessages.h"
#include "data/messages/PlayerMessages.h"
#include "data/messages/RankingMessages.h"
#include "data/tables/ColumnText.h"
#include "data/tables/account/AccountIconFrameProto.h"
#include "data/tables/account/AccountIconProto.h"
#include "data/tables/account/AccountTitleBGProto.h"
#include "data/tables/account/AccountTitleProto.h"
#include "data/tables/account/LobbyFighterBGProto.h"
#include "data/tables/account/LobbyFighterProto.h"
#include "data/tables/battle/TierProto.h"
#include "data/tables/fighters/CharacterProto.h"
#include "servers/web/Points.h"
#include "servers/web/Seasons.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/HistoryRules.h"

namespace servers::profile_rules {
using namespace TAV::Table::Protocol;

constexpr int32_t NoSuchPlayer = 2004;
constexpr int32_t NameIsTaken = 10135;

// A rival's user number holds its tier and its place among the rivals of that tier.
constexpr int64_t FirstRivalUsn = 9'000'000'000'000;
constexpr int32_t RivalsInTier = 12;

// Returns the index of one of the table's first rows, or 0 for an empty table.
template <class Row>
int32_t PickIndex(const Call& call, const std::string& table, size_t choices, int32_t number)
{
    const std::vector<Row>& rows = call.tables.Rows<Row>(table);
    return rows.empty() ? 0 : rows[number % std::min(choices, rows.size())].index();
}

Account MakeRival(const Call& call, const TierProto& tier, int32_t place, int32_t season)
{
    constexpr std::array First{"Iron", "Swift", "Quiet", "Red", "Lucky", "Storm", "Old"};
    constexpr std::array Second{"Fox",   "Heron", "Fist", "Comet", "Badger", "Willow",
                                "Anvil", "Moth",  "Tide", "Otter", "Kite"};
    const int32_t number = tier.tierIndex * RivalsInTier + place;
    const int32_t wins = 10 + 3 * tier.tierIndex + 2 * (RivalsInTier - place);
    const int32_t losses = 12 + number % 17;
    Account rival;
    rival.usn = FirstRivalUsn + number;
    rival.nickname = std::string(First[number % First.size()]) + Second[number % Second.size()];
    rival.exp = 30 * wins + 10 * losses;
    rival.season = {.season = season,
                    .tier = tier.tierIndex,
                    .mmr = tier.gradeConditionMinRating + 8 * (RivalsInTier - place),
                    .winCount = wins,
                    .loseCount = losses,
                    .playCount = wins + losses};

    // The rankings of all seasons list the same rivals.
    if (season > 1) {
        rival.pastSeasons = {rival.season};
        --rival.pastSeasons.front().season;
    }
    rival.look = {.iconIndex = PickIndex<AccountIconProto>(call, "AccountIconTable", 6, number),
                  .iconFrameIndex = PickIndex<AccountIconFrameProto>(call, "AccountIconFrameTable", 1, number)};
    rival.title = {.AccountTitleIndex = PickIndex<AccountTitleProto>(call, "AccountTitleTable", 4, number),
                   .AccountTitleBGIndex = PickIndex<AccountTitleBGProto>(call, "AccountTitleBGTable", 3, number)};
    rival.lobbyCosmetics = {{static_cast<int32_t>(GoodsType::LobbyFighter),
                             PickIndex<LobbyFighterProto>(call, "LobbyFighterTable", 6, number), 0, 1},
                            {static_cast<int32_t>(GoodsType::LobbyFighterBG),
                             PickIndex<LobbyFighterBGProto>(call, "LobbyFighterBGTable", 2, number), 0, 1}};
    return rival;
}

const TierProto& TierOf(Call& call, int64_t tierIndex)
{
    const auto* tier =
        call.tables.Find<TierProto>("TierTable", [&](const TierProto& row) { return row.tierIndex == tierIndex; });
    if (!tier)
        throw Refusal{Refusal::BadRequest, "There is no such tier."};
    return *tier;
}

// The number 0 stands for the caller.
Account PlayerOf(Call& call, int64_t usn)
{
    if (usn == 0)
        return call.account;
    if (const auto found = std::ranges::find(call.accounts, usn, &Account::usn); found != call.accounts.end())
        return *found;
    if (usn < FirstRivalUsn)
        throw Refusal{NoSuchPlayer};
    const int64_t number = usn - FirstRivalUsn;
    return MakeRival(call, TierOf(call, number / RivalsInTier), static_cast<int32_t>(number % RivalsInTier),
                     call.account.season.season);
}

// Returns the current season and those before it, the latest first.
std::vector<seasonInfo> SeasonsOf(const Account& player)
{
    std::vector<seasonInfo> seasons;
    const auto add = [&](const api::CorvaneSeasonInfo& season) {
        seasons.push_back({.season = season.season,
                           .tier = season.tier,
                           .winCount = season.winCount,
                           .winRate = season.playCount > 0 ? 100.0f * season.winCount / season.playCount : 0,
                           .playCount = season.playCount,
                           .mmr = season.mmr});
    };
    add(player.season);
    std::ranges::for_each(player.pastSeasons, add);
    return seasons;
}

api::AccountDetailResponse Detail(Call& call, const ProfileDetailRequest& request)
{
    Account player = PlayerOf(call, request.targetUsn);
    std::erase_if(player.lobbyCosmetics, [](const LobbyFighterInfo& item) { return item.EquipItem != 1; });
    std::vector<seasonInfo> seasons = SeasonsOf(player);
    const seasonInfo best = std::ranges::max(
        seasons, {}, [](const seasonInfo& season) { return std::pair(season.playCount > 0, season.mmr); });

    // The client would show a third season in place of the best.
    seasons.resize(std::min<size_t>(seasons.size(), 2));
    return {.SeasonInfoList = seasons,
            .BestSeasonInfo = best.playCount > 0 ? std::optional(best) : std::nullopt,
            .nickName = player.nickname,
            .accountTitleInfo = player.title,
            .profileInfo = player.look,
            .playerAccount = api::PlayerAccount{player.usn, ReportedExp(call.tables, player.exp)},
            .LobbyFighterInfoList = player.lobbyCosmetics};
}

SeasonBattleHistoryResponse Seasons(Call& call, const SeasonBattleHistoryInfoRequest& request)
{
    return {.SeasonInfoList = SeasonsOf(PlayerOf(call, request.targetUsn))};
}

// The configuration names the goods in the form "type;index".
void PayForName(Call& call)
{
    const auto& setting = SettingOf(call.tables, ConfigType::NicknameChangeGoodsTypeIndex);
    const int32_t amount = IntSetting(call.tables, ConfigType::NicknameChangeGoodsAmount, 100);
    const auto goods = TableData::SplitColumn(setting.value1, ';');
    if (goods.size() >= 2)
        Pay(call, static_cast<GoodsType>(TableData::IntOrZero(goods[0])), TableData::IntOrZero(goods[1]), amount);
    else
        Pay(call, CurrencyType::FM, amount);
}

api::AccountNickNameSetResponse Rename(Call& call, const api::AccountNickNameSetRequest& request)
{
    if (request.nickName.empty())
        throw Refusal{Refusal::BadRequest, "The name is empty."};
    if (std::ranges::find(call.accounts, request.nickName, &Account::nickname) != call.accounts.end())
        throw Refusal{NameIsTaken};
    if (request.useFreeCount == 0)
        PayForName(call);
    else if (call.account.nicknameChanges >= IntSetting(call.tables, ConfigType::NicknameFreeChangeMaxCount, 1))
        throw Refusal{Refusal::BadRequest, "No free change is left."};
    call.account.nickname = request.nickName;
    ++call.account.nicknameChanges;
    return {.accountMoney = call.account.money,
            .remainItem = call.changedItems.empty() ? std::nullopt : std::optional(call.changedItems.back())};
}

// The index 0 equips nothing of the type.
void Equip(Account& account, GoodsType type, int32_t index, int32_t no)
{
    bool isOwned = index == 0;
    for (LobbyFighterInfo& item : account.lobbyCosmetics) {
        if (item.ItemType != static_cast<int32_t>(type))
            continue;
        item.EquipItem = item.ItemIndex == index && item.ItemNo == no;
        isOwned |= item.EquipItem == 1;
    }
    if (!isOwned)
        throw Refusal{Refusal::BadRequest, "The account doesn't own this."};
}

LobbyFighterResponse DecorateLobby(Call& call, const LobbyFighterRequest& request)
{
    Equip(call.account, GoodsType::LobbyFighter, request.Fighter, request.FighterNo);
    Equip(call.account, GoodsType::LobbyFighterBG, request.Bg, request.BgNo);
    Equip(call.account, GoodsType::LobbyFighterVoice, request.Voice, request.VoiceNo);
    Equip(call.account, GoodsType::LobbyBGM, request.Bgm, request.BgmNo);
    return {.LobbyFighterInfoList = call.account.lobbyCosmetics};
}

// Returns null when the player has no record of that season.
const api::CorvaneSeasonInfo* RecordOf(const Account& player, int32_t season)
{
    if (player.season.season == season)
        return &player.season;
    const auto past = std::ranges::find(player.pastSeasons, season, &api::CorvaneSeasonInfo::season);
    return past == player.pastSeasons.end() ? nullptr : &*past;
}

RankingInfo RankingOf(const Account& player, const api::CorvaneSeasonInfo& record, const TierProto& tier)
{
    const AccountTitleInfo title = player.title.value_or(AccountTitleInfo{});
    return {.season = record.season,
            .tierIndex = tier.tierIndex,
            .gradeTier = tier.gradeTier,
            .gradeDivision = tier.gradeDivision,
            .usn = player.usn,
            .nickName = player.nickname,
            .mmr = record.mmr,
            .playCount = record.playCount,
            .winCount = record.winCount,
            .loseCount = record.loseCount,
            .accountTitleIndex = title.AccountTitleIndex,
            .accountTitleBGIndex = title.AccountTitleBGIndex,
            .accountTitleColorIndex = title.AccountTitleColorIndex};
}

// Whether this is the first season in which the player has a record.
bool IsFirstRecord(const Account& player, const api::CorvaneSeasonInfo& record)
{
    return &record == (player.pastSeasons.empty() ? &player.season : &player.pastSeasons.back());
}

// No earlier ranking is kept. Accounts show only whether they are new, and neighbouring rivals have swapped places.
std::vector<RankingInfo> RankTier(Call& call, int32_t season, int32_t tierIndex)
{
    const TierProto& tier = TierOf(call, tierIndex);
    if (season < 1 || season > CurrentSeason(call).season)
        return {};
    std::vector<RankingInfo> players;
    for (int32_t place = 0; place < RivalsInTier; ++place) {
        const Account rival = MakeRival(call, tier, place, season);
        players.push_back(RankingOf(rival, rival.season, tier));
    }
    for (const Account& account : call.accounts)
        if (const auto* record = RecordOf(account, season); record && record->tier == tierIndex) {
            players.push_back(RankingOf(account, *record, tier));
            players.back().previousRankNo = IsFirstRecord(account, *record) ? -1 : 0;
        }
    std::ranges::stable_sort(players, std::greater(), &RankingInfo::mmr);
    for (int32_t place = 0; place < std::ssize(players); ++place) {
        players[place].rankNo = place + 1;
        if (players[place].usn >= FirstRivalUsn)
            players[place].previousRankNo = (place ^ 1) + 1;
    }
    return players;
}

MmrRankingResponse Ranking(Call& call, const MmrRankingReqeust& request)
{
    MmrRankingResponse reply{.currentRankingInfos = RankTier(call, request.targetSeason, request.tierIndex)};
    if (const auto* own = RecordOf(call.account, request.targetSeason))
        for (const RankingInfo& player : RankTier(call, request.targetSeason, own->tier))
            if (player.usn == call.account.usn)
                reply.myCurrentRankingInfo = player;
    return reply;
}

// A rival has never played, so those favourites follow from the user number.
std::vector<int32_t> FavoritesOfRival(Call& call, int64_t usn)
{
    const auto& fighters = call.tables.Rows<CharacterProto>("CharacterTable");
    std::vector<int32_t> favorites;
    for (int32_t rank = 1; rank <= 3; ++rank)
        favorites.push_back(fighters[(usn + rank) % fighters.size()].index());
    return favorites;
}

FavoriteFighterResponse Favorites(Call& call, const FavoriteFighterRequest& request)
{
    const Account player = PlayerOf(call, request.targetUsn);
    const std::vector<int32_t> fighters = player.usn < FirstRivalUsn ? FavoriteFightersOf(player, request.targetSeason)
                                                                     : FavoritesOfRival(call, player.usn);
    FavoriteFighterResponse reply{.profileInfo = player.look};
    for (const int32_t fighter : fighters)
        reply.favoriteFighterList.push_back({.season = request.targetSeason,
                                             .rankNo = static_cast<int32_t>(reply.favoriteFighterList.size()) + 1,
                                             .fighterIndex = fighter});
    return reply;
}

const bool s_registered = AddWebRules({
    {"player/detail", Detail},
    {"player/seasonHistoryInfo", Seasons},
    {"player/nickNameSet", Rename},
    {"player/profileCharacterSet", DecorateLobby},
    {"player/favoriteFighter", Favorites},
    {"rank/mmrRanking", Ranking},
});
} // namespace servers::profile_rules

namespace servers {
void BecomeRival(Call& call, int32_t rating, const std::vector<int64_t>& others)
{
    std::optional<Account> nearest;
    for (const profile_rules::TierProto& tier : call.tables.Rows<profile_rules::TierProto>("TierTable")) {
        for (int32_t place = 0; place < profile_rules::RivalsInTier; ++place) {
            Account rival = profile_rules::MakeRival(call, tier, place, CurrentSeason(call).season);
            const bool isNearer =
                !nearest || std::abs(rival.season.mmr - rating) < std::abs(nearest->season.mmr - rating);
            if (isNearer && std::ranges::find(others, rival.usn) == others.end())
                nearest = std::move(rival);
        }
    }
    if (!nearest)
        return;
    call.account.usn = nearest->usn;
    call.account.nickname = nearest->nickname;
    call.account.exp = nearest->exp;
    call.account.season = nearest->season;
    call.account.pastSeasons = nearest->pastSeasons;
    call.account.look = nearest->look;
    call.account.title = nearest->title;
    call.account.lobbyCosmetics = nearest->lobbyCosmetics;
}
} // namespace servers
