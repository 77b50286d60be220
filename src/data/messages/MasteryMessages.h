#pragma once
// mastery/...: the mastery of a fighter. Sent by AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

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
    int32_t characterIndex = 0;
    int32_t grade = 0;      // the mastery's tier
    int32_t skillIndex = 0; // a FighterMasteryStatSlotType

    // Which of the three materials in the MasteryCostTable pays, from 1 to 3. This is no CurrencyType.
    int32_t useMoneyType = 0;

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
