#include "servers/game/MatchPay.h"

#include "core/ids/goods.h"
#include "data/tables/account/AccountLevelingProto.h"
#include "data/tables/battle/ModeProto.h"
#include "data/tables/battle/TierProto.h"
#include "data/tables/items/DurabilityProto.h"
#include "engine/base/Log.h"
#include "net/realtime/responses.pb.h"
#include "servers/realtime/WireServer.h"
#include "servers/web/Dice.h"
#include "servers/web/Points.h"
#include "servers/web/Seasons.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/ControllerRules.h"
#include "servers/web/rules/InventoryRules.h"

namespace servers {
namespace match_pay {
using namespace TAV::Table::Protocol;
using controller_rules::Mining;
using BattleEnd = c2s::Response::SA_Battle_End;

// The builder gives a fighter's mastery points this index plus the fighter's.
constexpr int32_t MasteryPointItems = 7100;

constexpr int32_t RatingForWin = 30;
constexpr int32_t RatingForLoss = -20;

// What a controller spends when it earns something in a match. The client warns of no energy only, so the rest of it is
// enough.
constexpr int32_t EnergyForMatch = 10;

constexpr size_t MysteryBoxPlaces = 4; // as in the client's ControllerItemManager.cpp

// After this many matches without a mystery box, the next one surely drops.
constexpr int32_t MostMatchesWithoutBox = 2;

enum class Outcome { Won, Lost, Drawn, DroppedOut };

Outcome OutcomeOf(const PlayedMatch& played)
{
    if (played.hasDroppedOut)
        return Outcome::DroppedOut;
    if (!played.match.winner)
        return Outcome::Drawn;
    return played.match.winner == played.side ? Outcome::Won : Outcome::Lost;
}

// Returns the player's own fighters in the order in which they fight.
std::vector<int32_t> FightersOf(const Account& account, const Match::Side& side)
{
    std::vector<int32_t> fighters;
    for (const Match::Slot& slot : side.LineUp())
        if (slot.accountId == account.accountId)
            fighters.push_back(slot.fighter);
    return fighters;
}

// Gives a part of what the match pays. The match is over, and can't be refused like a call: if the tables have a
// mistake there, this part is left out as a whole, and the log names the mistake. Returns whether the part was given.
bool TryToGive(Call& call, BattleEnd& end, const std::function<void()>& give)
{
    const Account account = call.account;
    const std::vector<api::Item> changedItems = call.changedItems;
    const BattleEnd report = end;
    try {
        give();
        return true;
    } catch (const Refusal& refusal) {
        call.account = account;
        call.changedItems = changedItems;
        end = report;
        engine::Log::Error("game server: a match can't pay all that it should: {}", refusal.message);
        return false;
    }
}

// What the equipped controller does for a match.
struct Support {
    float luck = 0;
    float comfort = 0;
    int32_t fm = 0;
};

// Returns what the controller earns beside `pay`. Its energy and a daily limit restrict that.
int32_t Mine(Call& call, const TierProto& tier, int32_t pay, float efficiency, int32_t durability)
{
    Account& account = call.account;
    if (account.money.energy <= 0)
        return 0;
    const auto* state = call.tables.Find<DurabilityProto>(
        "DurabilityTable", [&](const DurabilityProto& row) { return row.durabilityValue >= durability; });
    const int32_t rate = state ? state->getFMRate : Certain;
    auto mining = account.Load<Mining>(Mining::Feature);
    int32_t& today = mining.fm.At(call.now);
    const auto share = static_cast<int32_t>(pay * (20.0 + 4 * efficiency) / 100 * rate / Certain);
    const int32_t earned = std::clamp(tier.minableDailyFMCount - today, 0, share);
    if (earned == 0)
        return 0;
    account.money.energy = std::max(0, account.money.energy - EnergyForMatch);
    today += earned;
    account.Store(Mining::Feature, mining);
    return earned;
}

// A controller that is too worn for a match breaks down, and does nothing for the player.
Support UseController(Call& call, const TierProto& tier, int32_t pay, BattleEnd& end)
{
    ControllerItem* item = controller_rules::FindEquipped(call.account);
    if (!item)
        return {};
    const controller_rules::Stats stats = controller_rules::TotalStats(call, *item);
    const int32_t wear = controller_rules::WearOfMatch(call, stats.resilience);
    const int32_t durability = item->durability;
    item->durability = std::max(0, durability - wear);
    end.set_is_use_controller(true);
    end.set_controller_durability(item->durability);
    if (durability < wear)
        return {};
    return {.luck = stats.luck, .comfort = stats.comfort, .fm = Mine(call, tier, pay, stats.efficiency, durability)};
}

void Report(const Call& call, const api::RewardContents& reward, BattleEnd& end)
{
    if (reward.GoodsType == static_cast<int32_t>(GoodsType::MysteryBox)) {
        // Boxes that are given together have successive numbers, and the reward names the last.
        for (const MysteryBox& given : call.account.mysteryBoxes) {
            if (given.mysteryBoxNo <= reward.No - reward.ContentsCount || given.mysteryBoxNo > reward.No)
                continue;
            c2s::MysteryBox& box = *end.add_mystery_box_list();
            box.set_mystery_box_no(given.mysteryBoxNo);
            box.set_mystery_box_index(given.mysteryBoxIndex);
            box.set_status(given.status);
            box.set_box_open_time(given.boxOpenTime);
        }
        return;
    }
    c2s::RewardContents& contents = *end.add_reward_contents_list();
    contents.set_goods_type(reward.GoodsType);
    contents.set_contents_index(reward.ContentsIndex);
    contents.set_contents_count(reward.ContentsCount);
}

bool GiveAndReport(Call& call, int32_t rewardGroup, BattleEnd& end)
{
    return TryToGive(call, end, [&] {
        for (const api::RewardContents& reward : GiveGroup(call, rewardGroup))
            Report(call, reward, end);
    });
}

// The number of matches since the last mystery box.
struct BoxDrought {
    static constexpr const char* Feature = "boxDrought";

    int32_t matches = 0;
    FIELDS(BoxDrought, matches)
};

// The chance is in percent.
void DropMysteryBox(Call& call, int32_t rewardGroup, float chance, BattleEnd& end)
{
    Account& account = call.account;
    auto drought = account.Load<BoxDrought>(BoxDrought::Feature);
    const bool hasPlace = KnownMysteryBoxes(call).size() < MysteryBoxPlaces;
    const bool isDue = drought.matches >= MostMatchesWithoutBox;
    const bool drops = hasPlace && (isDue || Succeeds(static_cast<int32_t>(chance * 100)));
    if (drops && GiveAndReport(call, rewardGroup, end))
        drought.matches = 0;
    else
        ++drought.matches;
    account.Store(BoxDrought::Feature, drought);
}

// A new level fills up the action points, and brings a gift.
void AddExperience(Call& call, int32_t exp, BattleEnd& end)
{
    Account& account = call.account;

    const auto& levels = call.tables.Rows<AccountLevelingProto>("AccountLevelingTable");
    if (levels.empty())
        return;

    // An account may have more than the last level needs. It keeps that, since the tables may get their levels back.
    exp = std::max(0, std::min(exp, levels.back().expAccumulate - account.exp));

    const int32_t oldLevel = LevelOf(call.tables, account.exp);
    end.set_pre_exp(ReportedExp(call.tables, account.exp));
    end.set_pre_level(oldLevel);
    end.set_add_exp(exp);
    account.exp += exp;
    const int32_t newLevel = LevelOf(call.tables, account.exp);
    end.set_post_exp(ReportedExp(call.tables, account.exp));
    end.set_post_level(newLevel);
    if (newLevel == oldLevel)
        return;

    account.money.actionPointMax = MaxActionPoints(call.tables, newLevel);
    account.money.actionPoint = std::max(account.money.actionPoint, account.money.actionPointMax);
    for (const AccountLevelingProto& level : levels)
        if (level.accountLevel > oldLevel && level.accountLevel <= newLevel)
            GiveAndReport(call, level.bonusReward, end);
}

// Gives what the match pays, and returns its FM.
int32_t GiveRewards(Call& call, const ModeProto& mode, bool hasWon, int32_t firstFighter, BattleEnd& end)
{
    const auto* ownTier = call.tables.Find<TierProto>(
        "TierTable", [&](const TierProto& row) { return row.tierIndex == call.account.season.tier; });
    const TierProto tier = ownTier ? *ownTier : TierProto();
    const int32_t pay = (hasWon ? tier.winBonusCoin : tier.loseBonusCoin) * mode.fightMoneyMagnification / 100;
    const Support support = UseController(call, tier, pay, end);
    Give(call, CurrencyType::FM, pay + support.fm);

    const int32_t masteryPoints = hasWon ? mode.masteryRewardWin : mode.masteryRewardLose;
    Report(call, Give(call, GoodsType::Item, MasteryPointItems + firstFighter, masteryPoints), end);
    DropMysteryBox(call, hasWon ? mode.winRewardGroup : mode.loseRewardGroup,
                   static_cast<float>(mode.mysteryBoxMagnification) + support.luck, end);

    const int32_t exp = hasWon ? mode.rankEXPWin : mode.rankEXPLose;
    AddExperience(call, static_cast<int32_t>(std::ceil(exp * (100.0 + 3 * support.comfort) / 100)), end);
    return pay + support.fm;
}

void CountInSeason(Call& call, Outcome outcome)
{
    api::CorvaneSeasonInfo& season = call.account.season;
    const bool hasWon = outcome == Outcome::Won;
    const int32_t rating = hasWon ? RatingForWin : outcome == Outcome::Drawn ? 0 : RatingForLoss;
    ++season.playCount;
    if (outcome != Outcome::Drawn)
        ++(hasWon ? season.winCount : season.loseCount);
    season.recentWinCount = hasWon ? season.recentWinCount + 1 : 0;
    season.mmr = std::max(season.mmr + rating, 0);
    season.tier = TierOfRating(call.tables, season.mmr);
}

void ReportAccount(const Call& call, BattleEnd& end)
{
    const api::AccountMoney& money = call.account.money;
    end.set_fm(money.fm);
    end.set_action_point(money.actionPoint);
    end.set_action_point_max(money.actionPointMax);
    end.set_action_point_update_time(money.actionPointUpdateTime);
    end.set_energy(money.energy);
    end.set_energy_max(money.energyMax);
    end.set_energy_update_time(money.energyUpdateTime);
    end.set_fatigue(money.fatigue);
    end.set_fatigue_max(money.fatigueMax);
    end.set_fatigue_update_time(money.fatigueUpdateTime);
    for (const api::Item& changed : call.changedItems) {
        c2s::Item& item = *end.add_item_list();
        item.set_item_index(changed.ItemIndex);
        item.set_qty(changed.Qty);
    }
}
} // namespace match_pay

int32_t PayForMatch(Call& call, const PlayedMatch& played, c2s::Response& answer)
{
    using namespace match_pay;
    const Match& match = played.match;
    Account& account = call.account;
    answer = MessageOf(c2s::BATTLE_END);
    BattleEnd& end = *answer.mutable_sa_battle_end();
    end.set_mmr_old(account.season.mmr);
    end.set_pre_exp(ReportedExp(call.tables, account.exp));
    end.set_post_exp(ReportedExp(call.tables, account.exp));
    if (match.winner)
        end.set_win_team_type(*match.winner == 0 ? c2s::TEAM_LEFT : c2s::TEAM_RIGHT);

    int32_t fm = 0;
    if (!account.IsComputerPlayer()) {
        const auto& mode =
            RowOf<ModeProto>(call, "ModeTable", [&](const ModeProto& row) { return row.modeIndex == match.modeIndex; });
        const std::vector<int32_t> fighters = FightersOf(account, match.sides[played.side]);
        const Outcome outcome = OutcomeOf(played);
        account.money.actionPoint = std::max(0, account.money.actionPoint - mode.needAP);
        TireFighters(call, fighters, mode.costFatiguePoints);
        if (outcome == Outcome::DroppedOut)
            ++account.leftMatches;
        else
            TryToGive(call, end, [&] { fm = GiveRewards(call, mode, outcome == Outcome::Won, fighters.front(), end); });
        CountInSeason(call, outcome);
    }
    end.set_mmr_new(account.season.mmr);
    end.set_tier_index_new(account.season.tier);
    ReportAccount(call, end);
    return fm;
}
} // namespace servers
