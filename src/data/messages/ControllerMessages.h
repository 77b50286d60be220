#pragma once
// controller/...: controllers, their jewels and their boxes. Sent by ControllerCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/ControllerRecords.h"
#include "data/messages/MessageBase.h"

// Tells how much a controller has earned.
struct MiningInfo {
    int32_t miningTier = 0;
    int32_t miningFmCount = 0;
    int64_t miningRefreshTime = 0;
    FIELDS(MiningInfo, miningTier, miningFmCount, miningRefreshTime)
};

// controller/equipInfo returns the equipped controller, its earnings and the player's mystery boxes.
struct ControllerItemEquipInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<ControllerItem> controllerInfo;
    std::optional<MiningInfo> miningInfo;
    std::vector<MysteryBox> mysteryBoxList;
    FIELDS_OF(ControllerItemEquipInfoResponse, WEBResponseBase, controllerInfo, miningInfo, mysteryBoxList)
};

// controller/equip equips or unequips a controller.
struct ControllerItemEquipRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    int32_t equipType = 0; // 1 = equip, 0 = unequip
    FIELDS_OF(ControllerItemEquipRequest, WEBRequestBase, assetId, equipType)
};

struct ControllerItemEquipResponse : WEBAPI::WEBResponseBase {
    std::vector<ControllerItem> controllerInfoList;
    FIELDS_OF(ControllerItemEquipResponse, WEBResponseBase, controllerInfoList)
};

// controller/levelUp starts a controller's level-up.
struct ControllerItemLevelUpRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    int32_t nextLevel = 0;
    FIELDS_OF(ControllerItemLevelUpRequest, WEBRequestBase, assetId, nextLevel)
};

struct ControllerItemLevelUpResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerItemLevelUpResponse, WEBResponseBase, AccountMoney, controllerInfo)
};

// controller/levelUpEnd completes a level-up whose waiting time is over.
struct ControllerItemLevelUpEndRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    FIELDS_OF(ControllerItemLevelUpEndRequest, WEBRequestBase, assetId)
};

struct ControllerItemLevelUpEndResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerItemLevelUpEndResponse, WEBResponseBase, AccountMoney, controllerInfo)
};

// controller/levelUpEndNow completes a level-up without waiting.
struct ControllerItemLevelUpEndNowRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    FIELDS_OF(ControllerItemLevelUpEndNowRequest, WEBRequestBase, assetId)
};

struct ControllerItemLevelUpEndNowResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerItemLevelUpEndNowResponse, WEBResponseBase, AccountMoney, controllerInfo)
};

// controller/addStat spends a controller's points on its stats.
struct ControllerItemAddStatRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    int32_t efficience = 0;
    int32_t luck = 0;
    int32_t comfort = 0;
    int32_t resilience = 0;
    FIELDS_OF(ControllerItemAddStatRequest, WEBRequestBase, assetId, efficience, luck, comfort, resilience)
};

struct ControllerItemAddStatResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerItemAddStatResponse, WEBResponseBase, AccountMoney, controllerInfo)
};

// controller/jewelUpgrade tries to combine three jewels into a better one.
struct ControllerJewelUpgradeRequest : WEBAPI::WEBRequestBase {
    int64_t assetId1 = 0;
    int64_t assetId2 = 0;
    int64_t assetId3 = 0;
    FIELDS_OF(ControllerJewelUpgradeRequest, WEBRequestBase, assetId1, assetId2, assetId3)
};

struct ControllerJewelUpgradeResponse : WEBAPI::WEBResponseBase {
    int32_t upgradeResult = 0;
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerJewel> addControllerJewel;
    std::vector<ControllerJewel> removeControllerJewelList;
    std::optional<api::RewardContents> controllerJewelReward;
    FIELDS_OF(ControllerJewelUpgradeResponse, WEBResponseBase, upgradeResult, AccountMoney, addControllerJewel,
              removeControllerJewelList, controllerJewelReward)
};

// controller/jewelSocketOpen unlocks a socket of the controller `assetId`.
struct ControllerJewelewelSocketOpenRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    int32_t socketNumber = 0;
    FIELDS_OF(ControllerJewelewelSocketOpenRequest, WEBRequestBase, assetId, socketNumber)
};

struct ControllerJewelSocketOpenResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerJewelSocketOpenResponse, WEBResponseBase, AccountMoney, controllerInfo)
};

// controller/jewelEquip puts a jewel into a socket, or takes it out.
struct ControllerJewelEquipRequest : WEBAPI::WEBRequestBase {
    int64_t controllerAssetId = 0;
    int64_t jewelAssetId = 0;
    int32_t socketNumber = 0;
    int32_t equipType = 0;
    FIELDS_OF(ControllerJewelEquipRequest, WEBRequestBase, controllerAssetId, jewelAssetId, socketNumber, equipType)
};

struct ControllerJewelEquipResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    std::optional<ControllerJewel> controllerJewelInfo;
    FIELDS_OF(ControllerJewelEquipResponse, WEBResponseBase, AccountMoney, controllerInfo, controllerJewelInfo)
};

// controller/mysteryBoxOpen starts to open a mystery box.
struct MysteryBoxOpenRequest : WEBAPI::WEBRequestBase {
    int32_t mysteryBoxNo = 0;
    int32_t mysteryBoxIndex = 0;
    int32_t openType = 0;
    FIELDS_OF(MysteryBoxOpenRequest, WEBRequestBase, mysteryBoxNo, mysteryBoxIndex, openType)
};

struct MysteryBoxOpenResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<MysteryBox> mysteryBoxList;
    FIELDS_OF(MysteryBoxOpenResponse, WEBResponseBase, AccountMoney, mysteryBoxList)
};

// controller/mysteryBoxOpenEnd collects a mystery box whose waiting time is over.
struct MysteryBoxOpenEndRequest : WEBAPI::WEBRequestBase {
    int32_t mysteryBoxNo = 0;
    int32_t mysteryBoxIndex = 0;
    FIELDS_OF(MysteryBoxOpenEndRequest, WEBRequestBase, mysteryBoxNo, mysteryBoxIndex)
};

struct MysteryBoxOpenEndResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<MysteryBox> mysteryBoxList;
    std::vector<ControllerJewel> controllerJewelList;
    std::optional<api::RewardContents> controllerJewelReward;
    std::vector<api::RewardContents> controllerJewelRewardList;
    FIELDS_OF(MysteryBoxOpenEndResponse, WEBResponseBase, AccountMoney, mysteryBoxList, controllerJewelList,
              controllerJewelReward, controllerJewelRewardList)
};

// controller/mysteryBoxOpenEndNow collects a mystery box without waiting.
struct MysteryBoxOpenEndNowRequest : WEBAPI::WEBRequestBase {
    int32_t mysteryBoxNo = 0;
    int32_t mysteryBoxIndex = 0;
    FIELDS_OF(MysteryBoxOpenEndNowRequest, WEBRequestBase, mysteryBoxNo, mysteryBoxIndex)
};

struct MysteryBoxOpenEndNowResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<MysteryBox> mysteryBoxList;
    std::vector<ControllerJewel> controllerJewelList;
    std::optional<api::RewardContents> controllerJewelReward;
    std::vector<api::RewardContents> controllerJewelRewardList;
    FIELDS_OF(MysteryBoxOpenEndNowResponse, WEBResponseBase, AccountMoney, mysteryBoxList, controllerJewelList,
              controllerJewelReward, controllerJewelRewardList)
};

// controller/controllerBoxOpen opens a controller box and returns the new controller.
struct ControllerBoxOpenRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    FIELDS_OF(ControllerBoxOpenRequest, WEBRequestBase, assetId)
};

struct ControllerBoxOpenResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    std::vector<ControllerBox> controllerBoxList;
    FIELDS_OF(ControllerBoxOpenResponse, WEBResponseBase, AccountMoney, controllerInfo, controllerBoxList)
};

// controller/controllerBoxDetail returns the two controllers that a box's detail view shows.
struct ControllerBoxDetailRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    FIELDS_OF(ControllerBoxDetailRequest, WEBRequestBase, assetId)
};

struct ControllerBoxDetailResponse : WEBAPI::WEBResponseBase {
    std::optional<ControllerItem> controllerInfo1;
    std::optional<ControllerItem> controllerInfo2;
    FIELDS_OF(ControllerBoxDetailResponse, WEBResponseBase, controllerInfo1, controllerInfo2)
};

// controller/minting mints a controller box from two controllers.
struct ControllerItemMintingRequest : WEBAPI::WEBRequestBase {
    int64_t assetId1 = 0;
    int64_t assetId2 = 0;
    FIELDS_OF(ControllerItemMintingRequest, WEBRequestBase, assetId1, assetId2)
};

struct ControllerItemMintingResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo1;
    std::optional<ControllerItem> controllerInfo2;
    std::optional<ControllerBox> controllerBox1;
    std::optional<ControllerBox> controllerBox2;
    std::optional<api::Item> remainItem;
    int32_t twin = 0;
    FIELDS_OF(ControllerItemMintingResponse, WEBResponseBase, AccountMoney, controllerInfo1, controllerInfo2,
              controllerBox1, controllerBox2, remainItem, twin)
};

// controller/repair restores a controller's durability.
struct ControllerItemRepairRequest : WEBAPI::WEBRequestBase {
    int64_t assetId = 0;
    int64_t repairPoint = 0;
    FIELDS_OF(ControllerItemRepairRequest, WEBRequestBase, assetId, repairPoint)
};

struct ControllerItemRepairResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<ControllerItem> controllerInfo;
    FIELDS_OF(ControllerItemRepairResponse, WEBResponseBase, AccountMoney, controllerInfo)
};
