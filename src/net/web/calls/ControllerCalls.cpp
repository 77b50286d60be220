#include "net/web/calls/ControllerCalls.h"

#include "app/settings/LocalPrefsManager.h"
#include "core/ids/lobby.h"
#include "data/messages/ControllerMessages.h"
#include "data/messages/WalletMessages.h"
#include "data/model/account/MyInfo.h"
#include "data/model/equipment/ControllerJewelData.h"
#include "economy/boxes/ControllerBoxManager.h"
#include "economy/controllers/ControllerItemManager.h"
#include "economy/inventory/ItemInventory.h"
#include "economy/jewels/ControllerJewelManager.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/web/Post.h"

namespace {
void UpdateController(const std::optional<ControllerItem>& record, bool checkLevelUp = false)
{
    if (record)
        ControllerItemManager::Instance()->UpdateControllerItemData(ReplyAppliers::TakeControllerItemData(record),
                                                                    checkLevelUp);
}

void UpdateJewel(const std::optional<ControllerJewel>& record)
{
    if (record)
        ControllerJewelManager::Instance()->UpdateControllerJewelData(ReplyAppliers::TakeControllerJewelData(record));
}

ControllerCalls::Jewel RewardJewelOf(const std::optional<api::RewardContents>& reward)
{
    if (!reward)
        return nullptr;
    return ReplyAppliers::TakeControllerJewelData(
        ControllerJewel{.jewelIndex = reward->ContentsIndex, .level = reward->ContentsLevel});
}

void ParseControllerItemEquipInfo(const ControllerItemEquipInfoResponse& reply)
{
    ControllerItemManager* controllers = ControllerItemManager::Instance();
    controllers->SetEquipControllerItemData(ReplyAppliers::TakeControllerItemData(reply.controllerInfo));
    controllers->SetMysetryBoxDatas(ReplyAppliers::TakeMysteryBoxDatas(reply.mysteryBoxList));
}

void ParseControllerItemEquip(const ControllerItemEquipResponse& reply)
{
    for (const ControllerItem& item : reply.controllerInfoList)
        UpdateController(item);
    ControllerItemManager::Instance()->UpdateEquipControllerItemData();
}

// Serves the start of a level-up and both of its ends.
template <class Reply>
void ParseControllerLevelUp(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    UpdateController(reply.controllerInfo, /*checkLevelUp=*/true);
    NewMarkManager::Instance()->UpdateNewMarkMessage();
}

// Serves added points, an opened socket and a repair.
template <class Reply>
void ParseControllerChange(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    UpdateController(reply.controllerInfo);
}

void ParseControllerItemJewelEquip(const ControllerJewelEquipResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    UpdateJewel(reply.controllerJewelInfo);
    UpdateController(reply.controllerInfo);
}

ControllerCalls::JewelUpgrade ParseControllerItemJewelUpgrade(const ControllerJewelUpgradeResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ControllerJewelManager::Instance()->RemoveControllerJewelDatas(
        ReplyAppliers::TakeControllerJewelDatas(reply.removeControllerJewelList));
    UpdateJewel(reply.addControllerJewel);
    return {reply.upgradeResult == 1, RewardJewelOf(reply.controllerJewelReward)};
}

template <class Reply>
void ParseControllerMysteryBoxOpen(const Reply& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ControllerItemManager::Instance()->SetMysetryBoxDatas(ReplyAppliers::TakeMysteryBoxDatas(reply.mysteryBoxList));
}

template <class Reply>
std::vector<ControllerCalls::Jewel> ParseControllerMysteryBoxOpenEnd(const Reply& reply)
{
    if (reply.IsBare())
        return {};
    LocalPrefsManager::SetIsMysteryBoxNoti(true);
    ParseControllerMysteryBoxOpen(reply);
    ControllerJewelManager::Instance()->SetControllerJewelDatas(
        ReplyAppliers::TakeControllerJewelDatas(reply.controllerJewelList));
    if (reply.controllerJewelReward)
        NewMarkManager::Instance()->Register(NewMarkUIType::ControllerJewel, true);

    std::vector<ControllerCalls::Jewel> won;
    for (const api::RewardContents& reward : reply.controllerJewelRewardList)
        won.push_back(RewardJewelOf(reward));
    if (won.empty() && reply.controllerJewelReward)
        won.push_back(RewardJewelOf(reply.controllerJewelReward));
    return won;
}

ControllerItemManager::Item ParseControllerBoxOpen(const ControllerBoxOpenResponse& reply)
{
    if (reply.IsBare())
        return {};
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    ControllerItemManager::Item item = ReplyAppliers::TakeControllerItemData(reply.controllerInfo);
    if (item)
        ControllerItemManager::Instance()->AddControllerItemData(item);
    ControllerBoxManager::Instance()->SetControllerBoxDatas(
        ReplyAppliers::TakeControllerBoxDatas(reply.controllerBoxList));
    NewMarkManager::Instance()->Register(NewMarkUIType::ControllerItem, true);
    return item;
}

ControllerCalls::BoxList ParseControllerItemMinting(const ControllerItemMintingResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.AccountMoney);
    MyInfo::ItemInventory()->SetItem(reply.remainItem);
    UpdateController(reply.controllerInfo1);
    UpdateController(reply.controllerInfo2);

    ControllerCalls::BoxList boxes;
    if (reply.controllerBox1)
        boxes.push_back(ReplyAppliers::TakeControllerBoxData(reply.controllerBox1));
    if (reply.twin == 1 && reply.controllerBox2)
        boxes.push_back(ReplyAppliers::TakeControllerBoxData(reply.controllerBox2));
    for (const auto& box : boxes)
        ControllerBoxManager::Instance()->AddControllerBoxData(box);
    NewMarkManager::Instance()->Register(NewMarkUIType::ControllerBox, true);
    return boxes;
}
} // namespace

WebCall ControllerCalls::SendControllerItemEquipInfo(Then<const ControllerItemEquipInfoResponse&> then)
{
    return Post("controller/equipInfo", BareRequest{}, Apply(ParseControllerItemEquipInfo, std::move(then)));
}

WebCall ControllerCalls::SendControllerItemEquip(int64_t assetId, int32_t equipType, Then<> then)
{
    return Post("controller/equip", ControllerItemEquipRequest{.assetId = assetId, .equipType = equipType},
                Apply(ParseControllerItemEquip, std::move(then)));
}

WebCall ControllerCalls::SendControllerLevelUp(int64_t assetId, int32_t nextLevel, Then<> then)
{
    return Post("controller/levelUp", ControllerItemLevelUpRequest{.assetId = assetId, .nextLevel = nextLevel},
                Apply(ParseControllerLevelUp<ControllerItemLevelUpResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerLevelUpEnd(int64_t assetId, Then<> then)
{
    return Post("controller/levelUpEnd", ControllerItemLevelUpEndRequest{.assetId = assetId},
                Apply(ParseControllerLevelUp<ControllerItemLevelUpEndResponse>, std::move(then)),
                {.showIndicator = false});
}

WebCall ControllerCalls::SendControllerLevelUpEndNow(int64_t assetId, Then<> then)
{
    return Post("controller/levelUpEndNow", ControllerItemLevelUpEndNowRequest{.assetId = assetId},
                Apply(ParseControllerLevelUp<ControllerItemLevelUpEndNowResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerAddStat(int64_t assetId, std::array<int32_t, 4> points, Then<> then)
{
    const ControllerItemAddStatRequest request{
        .assetId = assetId, .efficience = points[0], .luck = points[1], .comfort = points[2], .resilience = points[3]};
    return Post("controller/addStat", request,
                Apply(ParseControllerChange<ControllerItemAddStatResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerItemJewelUpgrade(std::array<int64_t, 3> assetIds, Then<JewelUpgrade> then)
{
    const ControllerJewelUpgradeRequest request{
        .assetId1 = assetIds[0], .assetId2 = assetIds[1], .assetId3 = assetIds[2]};
    return Post("controller/jewelUpgrade", request, Apply(ParseControllerItemJewelUpgrade, std::move(then)));
}

WebCall ControllerCalls::SendControllerItemJewelSocketOpen(int64_t controllerAssetId, int32_t socketNumber, Then<> then)
{
    return Post("controller/jewelSocketOpen",
                ControllerJewelewelSocketOpenRequest{.assetId = controllerAssetId, .socketNumber = socketNumber},
                Apply(ParseControllerChange<ControllerJewelSocketOpenResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerItemJewelEquip(int64_t controllerAssetId, int64_t jewelAssetId,
                                                      int32_t socketNumber, int32_t equipType, Then<> then)
{
    const ControllerJewelEquipRequest request{.controllerAssetId = controllerAssetId,
                                              .jewelAssetId = jewelAssetId,
                                              .socketNumber = socketNumber,
                                              .equipType = equipType};
    return Post("controller/jewelEquip", request, Apply(ParseControllerItemJewelEquip, std::move(then)));
}

WebCall ControllerCalls::SendControllerMysteryBoxOpen(int32_t boxNo, int32_t boxIndex, int32_t openType, Then<> then)
{
    return Post("controller/mysteryBoxOpen",
                MysteryBoxOpenRequest{.mysteryBoxNo = boxNo, .mysteryBoxIndex = boxIndex, .openType = openType},
                Apply(ParseControllerMysteryBoxOpen<MysteryBoxOpenResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerMysteryBoxOpenEnd(int32_t boxNo, int32_t boxIndex, Then<std::vector<Jewel>> then)
{
    return Post("controller/mysteryBoxOpenEnd",
                MysteryBoxOpenEndRequest{.mysteryBoxNo = boxNo, .mysteryBoxIndex = boxIndex},
                Apply(ParseControllerMysteryBoxOpenEnd<MysteryBoxOpenEndResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerMysteryBoxOpenEndNow(int32_t boxNo, int32_t boxIndex,
                                                            Then<std::vector<Jewel>> then)
{
    return Post("controller/mysteryBoxOpenEndNow",
                MysteryBoxOpenEndNowRequest{.mysteryBoxNo = boxNo, .mysteryBoxIndex = boxIndex},
                Apply(ParseControllerMysteryBoxOpenEnd<MysteryBoxOpenEndNowResponse>, std::move(then)));
}

WebCall ControllerCalls::SendControllerBoxOpen(int64_t assetId,
                                               Then<std::shared_ptr<GameData::ControllerItemData>> then)
{
    return Post("controller/controllerBoxOpen", ControllerBoxOpenRequest{.assetId = assetId},
                Apply(ParseControllerBoxOpen, std::move(then)));
}

WebCall ControllerCalls::SendControllerBoxDetail(int64_t assetId, Then<const ControllerBoxDetailResponse&> then)
{
    return Post("controller/controllerBoxDetail", ControllerBoxDetailRequest{.assetId = assetId},
                HandOver(std::move(then)));
}

WebCall ControllerCalls::SendControllerItemMinting(int64_t assetId1, int64_t assetId2, Then<BoxList> then)
{
    return Post("controller/minting", ControllerItemMintingRequest{.assetId1 = assetId1, .assetId2 = assetId2},
                Apply(ParseControllerItemMinting, std::move(then)));
}

WebCall ControllerCalls::SendControllerItemRepair(int64_t assetId, int64_t repairPoint, Then<> then)
{
    return Post("controller/repair", ControllerItemRepairRequest{.assetId = assetId, .repairPoint = repairPoint},
                Apply(ParseControllerChange<ControllerItemRepairResponse>, std::move(then)));
}

WebCall ControllerCalls::SendSealing(std::string tokenId, int32_t sealType, Then<const VYRQuilvex::SealResponse&> then)
{
    return Post("quilvex/seal", VYRQuilvex::SealRequest{.tokenId = std::move(tokenId), .type = sealType},
                HandOver(std::move(then)), {.useQuilvex = true});
}

WebCall ControllerCalls::SendUnsealing(std::string tokenId, int32_t sealType,
                                       Then<const VYRQuilvex::SealResponse&> then)
{
    return Post("quilvex/unseal", VYRQuilvex::SealRequest{.tokenId = std::move(tokenId), .type = sealType},
                HandOver(std::move(then)), {.useQuilvex = true});
}
