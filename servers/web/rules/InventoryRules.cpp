// The rules of the inventory: its list, tickets, the three kinds of boxes, and the upgrade of jewels.
#include "servers/web/rules/InventoryRules.h"

#include "core/ids/goods.h"
#include "data/messages/ControllerMessages.h"
#include "data/messages/ItemMessages.h"
#include "data/tables/Fwd.h"
#include "data/tables/items/ControllerBoxProto.h"
#include "data/tables/items/ItemProto.h"
#include "data/tables/items/JewelLevelProto.h"
#include "data/tables/items/JewelProto.h"
#include "data/tables/items/MysteryBoxProto.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"
#include "servers/web/Dice.h"
#include "servers/web/Trade.h"
#include "servers/web/rules/ControllerRules.h"

#include <numeric>

namespace servers::inventory_rules {
using controller_rules::Minute;
using controller_rules::Require;
using controller_rules::Unsealed;

constexpr const char* Feature = "boxParents";

// The controllers that one box was minted from.
struct Parents {
    int64_t boxId = 0;
    ControllerItem first;
    ControllerItem second;
    FIELDS(Parents, boxId, first, second)
};

// What an account keeps about its minted boxes.
struct Pedigree {
    std::vector<Parents> boxes;
    FIELDS(Pedigree, boxes)
};

// What was there in an earlier visit is no longer new. The client also asks for this list when the player comes back
// from the details of a controller, which is the same visit.
ItemInventoryResponse Inventory(Call& call)
{
    controller_rules::SettleLevelUps(call);
    Account& account = call.account;
    const auto unmark = [&](auto& assets) {
        for (auto& asset : assets)
            if (asset.assetId <= account.lastKnownSerial)
                asset.NotiFlag = 0;
    };
    unmark(account.controllers);
    unmark(account.controllerBoxes);
    unmark(account.jewels);
    account.lastSeenSerial = account.lastSerial;
    return {.AccountMoney = account.money,
            .itemList = account.items,
            .controllerList = account.controllers,
            .controllerBoxList = account.controllerBoxes,
            .controllerJewelList = account.jewels};
}

// --- Tickets and reward boxes ---

// Takes the items, and returns the group that they draw from.
int32_t UseUp(Call& call, int32_t itemIndex, ItemType type, int32_t count = 1)
{
    const auto& item = RowWithIndex<ItemProto>(call, "ItemTable", itemIndex);
    Require(item.itemType == type && count > 0, "This item can't be used like that.");
    PayItem(call, itemIndex, count);
    return item.onUseGetValue;
}

template <class Reply>
Reply Report(const Call& call, std::vector<api::RewardContents> rewards)
{
    Reply reply;
    reply.AccountMoney = call.account.money;
    reply.rewardContentsList = std::move(rewards);
    ReportGoods(call, reply);
    return reply;
}

// All goods of a ticket's group are equally likely.
ItemSummonTicketResponse UseSummonTicket(Call& call, const ItemSummonTicketRequest& request)
{
    const int32_t group = UseUp(call, request.itemIndex, ItemType::SummonTicket, request.itemQty);
    auto lineUp = call.tables.Rows<GachaNormalGoodsGroupProto>("GachaNormalGoodsGroupTable");
    std::erase_if(lineUp, [&](const auto& row) {
        return row.gachaNormalGoodsGroup != group || !HasGoods(call, row.rewardType, row.contentsIndex);
    });
    Require(!lineUp.empty(), "This ticket has nothing to give.");

    std::vector<api::RewardContents> rewards;
    for (int32_t drawn = 0; drawn < request.itemQty; ++drawn) {
        const auto& goods = lineUp[Roll(0, static_cast<int32_t>(lineUp.size()) - 1)];
        rewards.push_back(Give(call, goods.rewardType, goods.contentsIndex, goods.goodsCount));
    }
    return Report<ItemSummonTicketResponse>(call, std::move(rewards));
}

ItemSelectTicketResponse UseSelectTicket(Call& call, const ItemSelectTicketRequest& request)
{
    const int32_t group = UseUp(call, request.itemIndex, ItemType::SelectTicket);
    const auto& goods = RowWithIndex<GachaNormalGoodsGroupProto>(call, "GachaNormalGoodsGroupTable",
                                                                 request.gachaNormalGoodsGroupIndex);
    Require(goods.gachaNormalGoodsGroup == group && HasGoods(call, goods.rewardType, goods.contentsIndex),
            "This ticket doesn't offer that.");
    return Report<ItemSelectTicketResponse>(call,
                                            {Give(call, goods.rewardType, goods.contentsIndex, goods.goodsCount)});
}

ItemRewardBoxResponse OpenRewardBox(Call& call, const ItemRewardBoxRequest& request)
{
    return Report<ItemRewardBoxResponse>(call, GiveGroup(call, UseUp(call, request.itemIndex, ItemType::RewardBox)));
}

// --- Jewels ---

ControllerJewelUpgradeResponse UpgradeJewels(Call& call, const ControllerJewelUpgradeRequest& request)
{
    ControllerJewelUpgradeResponse reply;
    std::vector<ControllerJewel>& owned = call.account.jewels;
    const ControllerJewel first = Unsealed(owned, request.assetId1);
    for (const int64_t assetId : {request.assetId1, request.assetId2, request.assetId3}) {
        const ControllerJewel& jewel = Unsealed(owned, assetId);
        Require(jewel.jewelIndex == first.jewelIndex && jewel.level == first.level && jewel.controllerAssetId == 0,
                "An upgrade takes three loose jewels of one kind and level.");
        reply.removeControllerJewelList.push_back(jewel);
        std::erase_if(owned, [&](const ControllerJewel& each) { return each.assetId == assetId; });
    }

    const JewelType type = RowWithIndex<JewelProto>(call, "JewelTable", first.jewelIndex).jewelType;
    const auto& next = RowOf<JewelLevelProto>(call, "JewelLevelTable", [&](const JewelLevelProto& row) {
        return row.jewelType == type && row.level == first.level + 1;
    });
    Pay(call, static_cast<CurrencyType>(next.lvUpCurrencyIndex), next.lvUpCurrencyValue);
    reply.AccountMoney = call.account.money;
    if (Succeeds(next.lvUpSuccessRate)) {
        reply.upgradeResult = 1;
        reply.controllerJewelReward = Give(call, GoodsType::Jewel, first.jewelIndex, 1, next.level);
        reply.addControllerJewel = owned.back();
    }
    return reply;
}

// --- Controller boxes ---

void RememberParents(Call& call, int64_t boxId, ControllerItem first, ControllerItem second)
{
    first.NotiFlag = second.NotiFlag = 0;
    auto pedigree = call.account.Load<Pedigree>(Feature);
    pedigree.boxes.push_back({boxId, std::move(first), std::move(second)});
    call.account.Store(Feature, pedigree);
}

ControllerBoxDetailResponse DescribeBox(Call& call, const ControllerBoxDetailRequest& request)
{
    const auto pedigree = call.account.Load<Pedigree>(Feature);
    const auto parents = std::ranges::find(pedigree.boxes, request.assetId, &Parents::boxId);
    if (parents == pedigree.boxes.end())
        return {};
    return {.controllerInfo1 = parents->first, .controllerInfo2 = parents->second};
}

// The chances are shares, whatever they add up to. A box without any holds its own grade.
int32_t DrawGrade(const ControllerBoxProto& box)
{
    const std::array shares{box.getControllerGrade01Probability, box.getControllerGrade02Probability,
                            box.getControllerGrade03Probability, box.getControllerGrade04Probability,
                            box.getControllerGrade05Probability};
    const int32_t total = std::accumulate(shares.begin(), shares.end(), 0);
    if (total <= 0)
        return static_cast<int32_t>(box.boxGrade);
    int32_t rest = Roll(1, total);
    int32_t grade = 0;
    while (rest > 0)
        rest -= shares[grade++];
    return grade;
}

ControllerBoxOpenResponse OpenBox(Call& call, const ControllerBoxOpenRequest& request)
{
    Account& account = call.account;
    const int32_t index = Unsealed(account.controllerBoxes, request.assetId).controllerBoxIndex;
    std::erase_if(account.controllerBoxes, [&](const ControllerBox& box) { return box.assetId == request.assetId; });
    auto pedigree = account.Load<Pedigree>(Feature);
    std::erase_if(pedigree.boxes, [&](const Parents& parents) { return parents.boxId == request.assetId; });
    account.Store(Feature, pedigree);

    Give(call, GoodsType::ControllerItem,
         DrawGrade(RowWithIndex<ControllerBoxProto>(call, "ControllerBoxTable", index)), 1);
    controller_rules::DelayFirstSeal(call, account.controllers.back());
    return {.AccountMoney = account.money,
            .controllerInfo = account.controllers.back(),
            .controllerBoxList = account.controllerBoxes};
}

// --- Mystery boxes ---

MysteryBox& MysteryBoxOf(Call& call, int32_t number)
{
    const auto found = std::ranges::find(call.account.mysteryBoxes, number, &MysteryBox::mysteryBoxNo);
    Require(found != call.account.mysteryBoxes.end(), "You don't have this box.");
    return *found;
}

const MysteryBoxProto& KindOf(Call& call, const MysteryBox& box)
{
    return RowWithIndex<MysteryBoxProto>(call, "MysteryBoxTable", box.mysteryBoxIndex);
}

// The client's clock may be a little ahead, so a wait ends some seconds early.
bool IsWaitOver(const Call& call, const MysteryBox& box)
{
    return box.boxOpenTime <= call.now + 5'000;
}

// The extra price is taken only while another box really is unlocking.
MysteryBoxOpenResponse Unlock(Call& call, const MysteryBoxOpenRequest& request)
{
    MysteryBox& box = MysteryBoxOf(call, request.mysteryBoxNo);
    Require(box.status == 0, "This box is not locked.");
    const MysteryBoxProto& kind = KindOf(call, box);
    const auto isUnlocking = [&](const MysteryBox& other) { return other.status != 0 && !IsWaitOver(call, other); };
    if (std::ranges::any_of(KnownMysteryBoxes(call), isUnlocking)) {
        Require(request.openType == 1, "Another box is unlocking.");
        Pay(call, static_cast<CurrencyType>(kind.unlockForceProgressCurrencyIndex),
            core::Decimal(kind.unlockForceProgressCurrencyValue));
    }
    box.status = 1;
    box.boxOpenTime = call.now + kind.unlockNeedTimeMinute * Minute;
    return {.AccountMoney = call.account.money, .mysteryBoxList = KnownMysteryBoxes(call)};
}

// Removes the box, and gives its jewels. The reply lists each jewel on its own.
template <class Reply>
Reply Collect(Call& call, MysteryBox box)
{
    Require(box.status != 0, "This box is locked.");
    std::erase_if(call.account.mysteryBoxes,
                  [&](const MysteryBox& each) { return each.mysteryBoxNo == box.mysteryBoxNo; });
    Reply reply;
    for (api::RewardContents reward : GiveGroup(call, KindOf(call, box).rewardGroup)) {
        const int32_t count = std::exchange(reward.ContentsCount, 1);
        reply.controllerJewelRewardList.insert(reply.controllerJewelRewardList.end(), count, reward);
        reply.controllerJewelReward = reward;
    }
    reply.AccountMoney = call.account.money;
    reply.mysteryBoxList = KnownMysteryBoxes(call);
    reply.controllerJewelList = call.account.jewels;
    return reply;
}

MysteryBoxOpenEndResponse OpenInTime(Call& call, const MysteryBoxOpenEndRequest& request)
{
    const MysteryBox& box = MysteryBoxOf(call, request.mysteryBoxNo);
    Require(IsWaitOver(call, box), "This box is still unlocking.");
    return Collect<MysteryBoxOpenEndResponse>(call, box);
}

MysteryBoxOpenEndNowResponse OpenNow(Call& call, const MysteryBoxOpenEndNowRequest& request)
{
    const MysteryBox& box = MysteryBoxOf(call, request.mysteryBoxNo);
    const MysteryBoxProto& kind = KindOf(call, box);
    const int64_t secondsLeft = std::max<int64_t>(0, box.boxOpenTime - call.now) / 1000;
    Pay(call, static_cast<CurrencyType>(kind.unlockForceCompleteCurrencyIndex),
        core::Decimal(kind.unlockForceCompleteCurrencyValue) * ((secondsLeft + 59) / 60));
    return Collect<MysteryBoxOpenEndNowResponse>(call, box);
}

const bool s_registered = AddWebRules({
    {"item/inventory", Inventory},
    {"item/summonTicket", UseSummonTicket},
    {"item/selectTicket", UseSelectTicket},
    {"item/rewardBox", OpenRewardBox},
    {"controller/jewelUpgrade", UpgradeJewels},
    {"controller/controllerBoxDetail", DescribeBox},
    {"controller/controllerBoxOpen", OpenBox},
    {"controller/mysteryBoxOpen", Unlock},
    {"controller/mysteryBoxOpenEnd", OpenInTime},
    {"controller/mysteryBoxOpenEndNow", OpenNow},
});
} // namespace servers::inventory_rules

std::vector<MysteryBox> servers::KnownMysteryBoxes(Call& call)
{
    std::vector<MysteryBox> boxes = call.account.mysteryBoxes;
    std::erase_if(boxes, [&](const MysteryBox& box) {
        return !call.tables.Find<MysteryBoxProto>(
            "MysteryBoxTable", [&](const MysteryBoxProto& kind) { return kind.index() == box.mysteryBoxIndex; });
    });
    return boxes;
}
