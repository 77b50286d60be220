#pragma once
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// How far a fighter's mastery is.
struct FighterMasteryInfo {
    int32_t selectPassive = 0, characterIndex = 0, totalLevel = 0, maxLevel = 0;
    FIELDS(FighterMasteryInfo, selectPassive, characterIndex, totalLevel, maxLevel)
};

// The stat levels of one grade of a fighter's mastery.
struct FighterMasteryInfoDetail {
    int32_t grade = 0, skillLevel1 = 0, skillLevel2 = 0, skillLevel3 = 0, skillLevel4 = 0, skillLevel5 = 0,
            skillLevel6 = 0;
    int32_t skillLevel7 = 0;
    FIELDS(FighterMasteryInfoDetail, grade, skillLevel1, skillLevel2, skillLevel3, skillLevel4, skillLevel5,
           skillLevel6, skillLevel7)
};

// mastery/info
struct FighterMasteryInfoRequest : WEBAPI::WEBRequestBase {
    int32_t characterIndex = 0;
    FIELDS_OF(FighterMasteryInfoRequest, WEBRequestBase, characterIndex)
};

struct FighterMasteryInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<FighterMasteryInfo> masteryInfo;
    std::vector<FighterMasteryInfoDetail> masteryInfoDetail;
    int32_t masteryTotalLevel = 0;
    std::optional<api::Item> remainItem;
    FIELDS_OF(FighterMasteryInfoResponse, WEBResponseBase, masteryInfo, masteryInfoDetail, masteryTotalLevel,
              remainItem)
};

// All of a fighter's mastery.
struct FighterMasteryInfoProfile {
    std::optional<FighterMasteryInfo> masteryInfo;
    std::vector<FighterMasteryInfoDetail> masteryInfoDetail;
    FIELDS(FighterMasteryInfoProfile, masteryInfo, masteryInfoDetail)
};

// mastery/usedPassive
struct FighterMasteryEquipPassiveRequest : WEBAPI::WEBRequestBase {
    int32_t characterIndex = 0, selectPassive = 0;
    FIELDS_OF(FighterMasteryEquipPassiveRequest, WEBRequestBase, characterIndex, selectPassive)
};

struct FighterMasteryEquipPassiveResponse : WEBAPI::WEBResponseBase {
    int32_t selectPassive = 0;
    FIELDS_OF(FighterMasteryEquipPassiveResponse, WEBResponseBase, selectPassive)
};

// mastery/enchant
struct FighterMasteryEnchantRequest : WEBAPI::WEBRequestBase {
    int32_t characterIndex = 0, grade = 0, skillIndex = 0, useMoneyType = 0;
    FIELDS_OF(FighterMasteryEnchantRequest, WEBRequestBase, characterIndex, grade, skillIndex, useMoneyType)
};

struct FighterMasteryEnchantResponse : WEBAPI::WEBResponseBase {
    std::optional<FighterMasteryInfo> masteryInfo;
    std::optional<FighterMasteryInfoDetail> masteryInfoDetail;
    std::optional<api::AccountMoney> AccountMoney;
    int32_t totalMasteryLevel = 0;
    std::vector<api::Item> itemList;
    FIELDS_OF(FighterMasteryEnchantResponse, WEBResponseBase, masteryInfo, masteryInfoDetail, AccountMoney,
              totalMasteryLevel, itemList)
};

// mastery/exchangePoint
struct FighterMasteryExchangePointRequest : WEBAPI::WEBRequestBase {
    int32_t characterIndex = 0, itemIndex = 0, itemQty = 0;
    FIELDS_OF(FighterMasteryExchangePointRequest, WEBRequestBase, characterIndex, itemIndex, itemQty)
};

struct FighterMasteryExchangePointResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<api::Item> itemList;
    std::vector<api::RewardContents> rewardItemList;
    FIELDS_OF(FighterMasteryExchangePointResponse, WEBResponseBase, AccountMoney, itemList, rewardItemList)
};
