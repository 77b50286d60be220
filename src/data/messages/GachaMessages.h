#pragma once
// gacha/...: the gachas. Sent by ItemCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// How often the player drew from a gacha.
struct GachaInfo {
    int32_t gachaMainIndex = 0, buyCount = 0;
    FIELDS(GachaInfo, gachaMainIndex, buyCount)
};

// The goods that the player picked for a gacha.
struct GachaCustomList {
    int32_t gachaMainIndex = 0, gachaNormalGoodsGroupIndex = 0;
    FIELDS(GachaCustomList, gachaMainIndex, gachaNormalGoodsGroupIndex)
};

// gacha/gachaInfo
struct GachaInfoResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<GachaInfo> gachaInfoList;
    std::vector<GachaCustomList> gachaCustomList;
    FIELDS_OF(GachaInfoResponse, WEBResponseBase, AccountMoney, gachaInfoList, gachaCustomList)
};

// gacha/gachaCustom
struct GachaCustomReqeust : WEBAPI::WEBRequestBase {
    int32_t gachaMainIndex = 0;
    std::vector<int32_t> indexList;
    FIELDS_OF(GachaCustomReqeust, WEBRequestBase, gachaMainIndex, indexList)
};

struct GachaCustomResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<GachaCustomList> gachaCustomList;
    FIELDS_OF(GachaCustomResponse, WEBResponseBase, AccountMoney, gachaCustomList)
};

// gacha/customPlay
struct GachaCustomPlayRequest : WEBAPI::WEBRequestBase {
    int32_t gachaMainIndex = 0, tokenIndex = 0, normalCategory = 0;
    FIELDS_OF(GachaCustomPlayRequest, WEBRequestBase, gachaMainIndex, tokenIndex, normalCategory)
};

struct GachaCustomPlayResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<GachaInfo> gachaInfo;
    std::vector<api::Item> itemList;
    std::vector<api::RewardContents> rewardContentsList;
    FIELDS_OF(GachaCustomPlayResponse, WEBResponseBase, AccountMoney, gachaInfo, itemList, rewardContentsList)
};

// gacha/gachaPlay
struct GachaPlayRequest : WEBAPI::WEBRequestBase {
    int32_t gachaMainIndex = 0, tokenIndex = 0, normalCategory = 0;
    FIELDS_OF(GachaPlayRequest, WEBRequestBase, gachaMainIndex, tokenIndex, normalCategory)
};

struct GachaPlayResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::optional<GachaInfo> gachaInfo;
    std::vector<api::Item> itemList;
    std::vector<api::RewardContents> rewardContentsList;
    FIELDS_OF(GachaPlayResponse, WEBResponseBase, AccountMoney, gachaInfo, itemList, rewardContentsList)
};
