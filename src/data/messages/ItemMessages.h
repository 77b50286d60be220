#pragma once
// item/...: the inventory, tickets and reward boxes. Sent by ItemCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/ControllerRecords.h"
#include "data/messages/MessageBase.h"

// item/inventory
struct ItemInventoryRequest : WEBAPI::WEBRequestBase {
    int32_t tabGoodsType = 0;
    FIELDS_OF(ItemInventoryRequest, WEBRequestBase, tabGoodsType)
};

struct ItemInventoryResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<api::Item> itemList;
    std::vector<ControllerItem> controllerList;
    std::vector<ControllerBox> controllerBoxList;
    std::vector<ControllerJewel> controllerJewelList;
    FIELDS_OF(ItemInventoryResponse, WEBResponseBase, AccountMoney, itemList, controllerList, controllerBoxList,
              controllerJewelList)
};

// The reply to the use of a ticket or a reward box: what came out of it, and what the player has now.
struct ItemUseResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> AccountMoney;
    std::vector<FighterFatigueInfo> characterFatigueList;
    std::vector<api::RewardContents> rewardContentsList;
    std::vector<api::Item> itemList;
    std::vector<LobbyFighterInfo> lobbyFighterInfoList;
    std::vector<profileIcon> profileIconList;
    std::vector<profileIconFrame> profileIconFrameList;
    std::vector<AccountTitleIndexInfo> accountTitleList;
    std::vector<AccountTitleBGIndexInfo> accountTitleBGList;
    std::vector<usedEmoticon> emoticonList;
    FIELDS_OF(ItemUseResponse, WEBResponseBase, AccountMoney, characterFatigueList, rewardContentsList, itemList,
              lobbyFighterInfoList, profileIconList, profileIconFrameList, accountTitleList, accountTitleBGList,
              emoticonList)
};

// item/summonTicket
struct ItemSummonTicketRequest : WEBAPI::WEBRequestBase {
    int32_t itemIndex = 0, itemQty = 0;
    FIELDS_OF(ItemSummonTicketRequest, WEBRequestBase, itemIndex, itemQty)
};

struct ItemSummonTicketResponse : ItemUseResponse {
    FIELDS_OF(ItemSummonTicketResponse, ItemUseResponse)
};

// item/selectTicket
struct ItemSelectTicketRequest : WEBAPI::WEBRequestBase {
    int32_t itemIndex = 0, gachaNormalGoodsGroupIndex = 0;
    FIELDS_OF(ItemSelectTicketRequest, WEBRequestBase, itemIndex, gachaNormalGoodsGroupIndex)
};

struct ItemSelectTicketResponse : ItemUseResponse {
    FIELDS_OF(ItemSelectTicketResponse, ItemUseResponse)
};

// item/rewardBox
struct ItemRewardBoxRequest : WEBAPI::WEBRequestBase {
    int32_t itemIndex = 0;
    FIELDS_OF(ItemRewardBoxRequest, WEBRequestBase, itemIndex)
};

struct ItemRewardBoxResponse : ItemUseResponse {
    FIELDS_OF(ItemRewardBoxResponse, ItemUseResponse)
};
