#pragma once
// accountJewel/... and accountTitle/...: the account's jewels and titles. Sent by AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// accountJewel/info
struct AccountJewelInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<AccountJewelInfo> accountJewelInfo;
    int32_t masteryTotalLevel = 0;
    FIELDS_OF(AccountJewelInfoResponse, WEBResponseBase, accountJewelInfo, masteryTotalLevel)
};

// accountJewel/mainEnchant
struct AccountJewelMainEnchantRequest : WEBAPI::WEBRequestBase {
    int32_t jewelIndex = 0; // always 0, which is AccountJewelStatType::Main
    FIELDS_OF(AccountJewelMainEnchantRequest, WEBRequestBase, jewelIndex)
};

struct AccountJewelMainEnchantResponse : WEBAPI::WEBResponseBase {
    std::optional<AccountJewelInfo> accountJewelInfo;
    int32_t masteryTotalLevel = 0;
    int32_t enchantResult = 0; // 1 for a success
    FIELDS_OF(AccountJewelMainEnchantResponse, WEBResponseBase, accountJewelInfo, masteryTotalLevel, enchantResult)
};

// accountJewel/subEnchant
struct AccountJewelSubEnchantRequest : WEBAPI::WEBRequestBase {
    // An AccountJewelStatType, and no row of the JewelTable.
    int32_t jewelIndex = 0;

    // Which of the three materials in the AccountJewelCostTable pays, from 1 to 3. This is no CurrencyType.
    int32_t useMoneyType = 0;

    FIELDS_OF(AccountJewelSubEnchantRequest, WEBRequestBase, jewelIndex, useMoneyType)
};

struct AccountJewelSubEnchantResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<api::Item> itemList;
    std::optional<AccountJewelInfo> accountJewelInfo;
    int32_t masteryTotalLevel = 0;
    int32_t enchantResult = 0; // 1 for a success
    FIELDS_OF(AccountJewelSubEnchantResponse, WEBResponseBase, AccountMoney, itemList, accountJewelInfo,
              masteryTotalLevel, enchantResult)
};

// accountTitle/info
struct AccountTitleInfoResponse : WEBAPI::WEBResponseBase {
    std::vector<AccountTitleIndexInfo> AccountTitleList;
    std::vector<AccountTitleBGIndexInfo> AccountTitleBGList;
    FIELDS_OF(AccountTitleInfoResponse, WEBResponseBase, AccountTitleList, AccountTitleBGList)
};

// accountTitle/update
struct AccountTitleUpdateRequest : WEBAPI::WEBRequestBase {
    int32_t AccountTitleIndex = 0, AccountTitleItemNo = 0, AccountTitleBGIndex = 0, AccountTitleBGItemNo = 0;
    int32_t AccountTitleColorIndex = 0;
    FIELDS_OF(AccountTitleUpdateRequest, WEBRequestBase, AccountTitleIndex, AccountTitleItemNo, AccountTitleBGIndex,
              AccountTitleBGItemNo, AccountTitleColorIndex)
};

struct AccountTitleUpdateResponse : WEBAPI::WEBResponseBase {
    std::optional<::AccountTitleInfo> AccountTitleInfo;
    FIELDS_OF(AccountTitleUpdateResponse, WEBResponseBase, AccountTitleInfo)
};
