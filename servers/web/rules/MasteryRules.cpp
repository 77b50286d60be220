// The fighters' mastery, and the account's jewels, which it unlocks.
#include "core/ids/account.h"
#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/messages/AccountMessages.h"
#include "data/messages/MasteryMessages.h"
#include "data/tables/fighters/AccountJewelCostProto.h"
#include "data/tables/fighters/AccountJewelLevelProto.h"
#include "data/tables/fighters/AccountJewelRateProto.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/fighters/MasteryCostProto.h"
#include "data/tables/fighters/MasteryPassiveGroupProto.h"
#include "data/tables/fighters/MasteryProto.h"
#include "data/tables/fighters/MasteryRateProto.h"
#include "data/tables/fighters/MasteryStatGroupProto.h"
#include "data/tables/items/ItemProto.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"
#include "servers/web/WebRule.h"

#include <algorithm>
#include <array>
#include <random>

namespace servers::mastery_rules {
using namespace TAV::Table::Protocol;

// The result codes for which the client has a text.
constexpr int32_t JewelClosed = 590002;
constexpr int32_t JewelLevelUnfit = 590003;
constexpr int32_t JewelAtMaximum = 590005;
constexpr int32_t MasteryTooLow = 590006;

// The request counts from 1.
template <class Value, size_t Count>
Value Nth(const std::array<Value, Count>& values, int32_t number)
{
    if (number < 1 || number > std::ssize(values))
        throw Refusal{Refusal::BadRequest, "The request names a choice that doesn't exist."};
    return values[number - 1];
}

// An account's luck is the same in every run. A rate of 10000 always succeeds.
bool Succeeds(Call& call, int32_t rate)
{
    std::seed_seq seed{static_cast<int32_t>(call.account.usn), call.account.NewSerial()};
    std::mt19937 dice(seed);
    return static_cast<int32_t>(dice() % 10000) < rate;
}

int32_t ItemOf(Call& call, int32_t fighter, ItemType type)
{
    const auto matches = [&](const ItemProto& row) { return row.characterIndex == fighter && row.itemType == type; };
    return RowOf<ItemProto>(call, "ItemTable", matches).index();
}

const CharacterProto& FighterRow(Call& call, int32_t fighter)
{
    return RowWithIndex<CharacterProto>(call, "CharacterTable", fighter);
}

FighterMasteryInfoProfile* FindMastery(Account& account, int32_t fighter)
{
    for (FighterMasteryInfoProfile& mastery : account.mastery)
        if (mastery.masteryInfo && mastery.masteryInfo->characterIndex == fighter)
            return &mastery;
    return nullptr;
}

FighterMasteryInfoProfile& OpenedMastery(Account& account, int32_t fighter)
{
    if (FighterMasteryInfoProfile* mastery = FindMastery(account, fighter))
        return *mastery;
    throw Refusal{Refusal::BadRequest, "This fighter's mastery is closed."};
}

FighterMasteryInfoDetail& TierOf(FighterMasteryInfoProfile& mastery, int32_t grade)
{
    auto& tiers = mastery.masteryInfoDetail;
    const auto found = std::ranges::find(tiers, grade, &FighterMasteryInfoDetail::grade);
    return found != tiers.end() ? *found : tiers.emplace_back(FighterMasteryInfoDetail{.grade = grade});
}

int32_t& LevelOf(FighterMasteryInfoDetail& tier, int32_t slot)
{
    return *Nth(std::array{&tier.skillLevel1, &tier.skillLevel2, &tier.skillLevel3, &tier.skillLevel4,
                           &tier.skillLevel5, &tier.skillLevel6, &tier.skillLevel7},
                slot);
}

// The first request for a fighter opens the mastery, and takes one cartridge for it.
FighterMasteryInfoResponse Info(Call& call, const FighterMasteryInfoRequest& request)
{
    FighterMasteryInfoResponse reply;
    if (!FindMastery(call.account, request.characterIndex)) {
        PayItem(call, ItemOf(call, request.characterIndex, ItemType::FighterCartridge), 1);
        call.account.mastery.push_back({.masteryInfo = FighterMasteryInfo{.characterIndex = request.characterIndex}});
        reply.remainItem = call.changedItems.back();
    }
    const FighterMasteryInfoProfile& mastery = OpenedMastery(call.account, request.characterIndex);
    reply.masteryInfo = mastery.masteryInfo;
    reply.masteryInfoDetail = mastery.masteryInfoDetail;
    reply.masteryTotalLevel = call.account.TotalMasteryLevel();
    return reply;
}

FighterMasteryEquipPassiveResponse EquipPassive(Call& call, const FighterMasteryEquipPassiveRequest& request)
{
    FighterMasteryInfo& info = *OpenedMastery(call.account, request.characterIndex).masteryInfo;
    const int32_t group = FighterRow(call, request.characterIndex).masteryPassiveGroupIndex;
    const auto& passive = RowOf<MasteryPassiveGroupProto>(call, "MasteryPassiveGroupTable", [&](const auto& row) {
        return row.index() == request.selectPassive && row.masteryPassiveGroupIndex == group;
    });
    if (info.maxLevel < passive.unlockLevel)
        throw Refusal{Refusal::BadRequest, "This passive is locked."};
    info.selectPassive = passive.index();
    return {.selectPassive = info.selectPassive};
}

const MasteryStatGroupProto& StatRow(Call& call, const FighterMasteryEnchantRequest& request)
{
    const int32_t group = FighterRow(call, request.characterIndex).masteryGroupIndex;
    const auto& tier = RowOf<MasteryProto>(call, "MasteryTable", [&](const auto& row) {
        return row.masteryGroup == group && static_cast<int32_t>(row.masteryTier) == request.grade;
    });
    return RowOf<MasteryStatGroupProto>(call, "MasteryStatGroupTable", [&](const auto& row) {
        return row.masteryStatGroupIndex == tier.masteryStatGroup &&
               static_cast<int32_t>(row.statMainType) == request.skillIndex;
    });
}

void PayForStat(Call& call, const MasteryCostProto& cost, const FighterMasteryEnchantRequest& request)
{
    const int32_t option = request.useMoneyType;
    const auto type =
        Nth(std::array{cost.normalMaterial01Type, cost.normalMaterial02Type, cost.normalMaterial03Type}, option);
    const int32_t index =
        Nth(std::array{cost.normalMaterial01Index, cost.normalMaterial02Index, cost.normalMaterial03Index}, option);
    const int32_t count =
        Nth(std::array{cost.normalMaterial01Count, cost.normalMaterial02Count, cost.normalMaterial03Count}, option);
    if (type == MasteryEnchantCostType::MasteryPoint)
        PayItem(call, ItemOf(call, request.characterIndex, ItemType::FighterMasteryPoint), count);
    else if (type == MasteryEnchantCostType::Currency)
        Pay(call, static_cast<CurrencyType>(index), count);
    else
        throw Refusal{Refusal::BadRequest, "This stat can't be paid for in that way."};
}

FighterMasteryEnchantResponse Enchant(Call& call, const FighterMasteryEnchantRequest& request)
{
    FighterMasteryInfoProfile& mastery = OpenedMastery(call.account, request.characterIndex);
    const MasteryStatGroupProto& stat = StatRow(call, request);
    FighterMasteryInfoDetail& tier = TierOf(mastery, request.grade);
    int32_t& level = LevelOf(tier, request.skillIndex);
    level = std::max(level, stat.statLevelMin);

    int32_t cap = stat.statLevelMax;
    for (const FighterMasteryStatSlotType link : stat.ContolTypeList()) {
        const auto* linked = call.tables.Find<MasteryStatGroupProto>("MasteryStatGroupTable", [&](const auto& row) {
            return row.masteryStatGroupIndex == stat.masteryStatGroupIndex && row.statMainType == link;
        });
        if (linked && linked != &stat)
            cap = std::min(cap, std::max(linked->statLevelMin, LevelOf(tier, static_cast<int32_t>(link))));
    }
    if (level >= cap)
        throw Refusal{Refusal::BadRequest, "This stat can't be raised now."};

    const auto& cost = RowOf<MasteryCostProto>(call, "MasteryCostTable", [&](const auto& row) {
        return row.masteryCostGroupIndex == stat.masteryCostGroup && row.statCostLevel == level;
    });
    const auto& rate = RowOf<MasteryRateProto>(call, "MasteryRateTable", [&](const auto& row) {
        return row.masteryRateGroupIndex == stat.masteryRateGroup && row.statRateLevel == level;
    });
    PayForStat(call, cost, request);
    FighterMasteryInfo& info = *mastery.masteryInfo;
    if (Succeeds(call, rate.successRate)) {
        ++level;
        ++info.totalLevel;
        info.maxLevel = std::max(info.maxLevel, info.totalLevel);
    }
    return {.masteryInfo = info,
            .masteryInfoDetail = tier,
            .AccountMoney = call.account.money,
            .totalMasteryLevel = call.account.TotalMasteryLevel(),
            .itemList = call.changedItems};
}

FighterMasteryExchangePointResponse ExchangePoints(Call& call, const FighterMasteryExchangePointRequest& request)
{
    const int32_t fighter = request.characterIndex;
    OpenedMastery(call.account, fighter);
    if (request.itemQty < 1 || request.itemIndex != ItemOf(call, fighter, ItemType::FighterCartridge))
        throw Refusal{Refusal::BadRequest, "Only this fighter's cartridges can be exchanged."};
    PayItem(call, request.itemIndex, request.itemQty);

    const int32_t pointsForOne = IntSetting(call.tables, ConfigType::ExchangeMasteryPoint);
    if (pointsForOne < 1)
        throw Refusal{Refusal::BadRequest, "Cartridges bring no points."};
    const api::RewardContents points = Give(call, GoodsType::Item, ItemOf(call, fighter, ItemType::FighterMasteryPoint),
                                            request.itemQty * pointsForOne);
    return {.AccountMoney = call.account.money, .itemList = call.changedItems, .rewardItemList = {points}};
}

const AccountJewelLevelProto* NextJewelLevel(Call& call, int32_t level)
{
    return call.tables.Find<AccountJewelLevelProto>("AccountJewelLevelTable",
                                                    [&](const auto& row) { return row.statLevel > level; });
}

AccountJewelInfo& OpenedJewels(Account& account)
{
    if (!account.accountJewel)
        throw Refusal{JewelClosed};
    return *account.accountJewel;
}

// The jewels open with the first request after the total mastery has reached their threshold.
AccountJewelInfoResponse JewelInfo(Call& call)
{
    const int32_t total = call.account.TotalMasteryLevel();
    const AccountJewelLevelProto* first = NextJewelLevel(call, 0);
    if (!call.account.accountJewel && first && total >= first->unlockMasteryTotalLevel)
        call.account.accountJewel = AccountJewelInfo{.limitStat = first->statLevel};
    return {.accountJewelInfo = call.account.accountJewel, .masteryTotalLevel = total};
}

AccountJewelMainEnchantResponse EnchantMainJewel(Call& call)
{
    AccountJewelInfo& jewels = OpenedJewels(call.account);
    const int32_t total = call.account.TotalMasteryLevel();
    const AccountJewelLevelProto* next = NextJewelLevel(call, jewels.limitStat);
    if (!next)
        throw Refusal{JewelAtMaximum};
    if (std::min({jewels.stat1, jewels.stat2, jewels.stat3}) < jewels.limitStat)
        throw Refusal{JewelLevelUnfit};
    if (total < next->unlockMasteryTotalLevel)
        throw Refusal{MasteryTooLow};
    jewels.limitStat = next->statLevel;
    return {.accountJewelInfo = jewels, .masteryTotalLevel = total, .enchantResult = 1};
}

AccountJewelSubEnchantResponse EnchantSubJewel(Call& call, const AccountJewelSubEnchantRequest& request)
{
    AccountJewelInfo& jewels = OpenedJewels(call.account);
    int32_t& level = *Nth(std::array{&jewels.stat1, &jewels.stat2, &jewels.stat3}, request.jewelIndex);
    if (level >= jewels.limitStat)
        throw Refusal{JewelLevelUnfit};

    const auto isOfLevel = [&](const auto& row) { return row.statLevel == level; };
    const auto& cost = RowOf<AccountJewelCostProto>(call, "AccountJewelCostTable", isOfLevel);
    const auto type = Nth(cost.MaterialType(), request.useMoneyType);
    if (type != AccountJewelEnchantCostType::Item && type != AccountJewelEnchantCostType::Currency)
        throw Refusal{Refusal::BadRequest, "This jewel can't be paid for in that way."};
    Pay(call, type == AccountJewelEnchantCostType::Item ? GoodsType::Item : GoodsType::Currency,
        Nth(cost.MaterialIndex(), request.useMoneyType), Nth(cost.MaterialCount(), request.useMoneyType));

    const bool succeeded =
        Succeeds(call, RowOf<AccountJewelRateProto>(call, "AccountJewelRateTable", isOfLevel).successRate);
    if (succeeded)
        ++level;
    return {.AccountMoney = call.account.money,
            .itemList = call.changedItems,
            .accountJewelInfo = jewels,
            .masteryTotalLevel = call.account.TotalMasteryLevel(),
            .enchantResult = succeeded ? 1 : 0};
}

const bool s_registered = AddWebRules({
    {"mastery/info", Info},
    {"mastery/usedPassive", EquipPassive},
    {"mastery/enchant", Enchant},
    {"mastery/exchangePoint", ExchangePoints},
    {"accountJewel/info", JewelInfo},
    {"accountJewel/mainEnchant", EnchantMainJewel},
    {"accountJewel/subEnchant", EnchantSubJewel},
});
} // namespace servers::mastery_rules
