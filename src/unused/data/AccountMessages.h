/*
 * Declares a request that names a stat, the levels to add and a list of items, and the response
 * with an item list and the account's stat. FIELDS_OF names the base and then the message's own
 * members, so a new member has to be listed there too.
 */
#pragma once
// Nothing uses these messages yet. Those in use are in data/messages/AccountMessages.h.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"
#include "unused/data/CommonRecords.h"

struct AccountStatLevelUpRequest : WEBAPI::WEBRequestBase {
    int32_t StatSpot = 0, AddLevel = 0;
    std::vector<api::Item> ItemList;
    FIELDS_OF(AccountStatLevelUpRequest, WEBRequestBase, StatSpot, AddLevel, ItemList)
};

struct AccountStatLevelUpResponse : WEBAPI::WEBResponseBase {
    std::vector<api::Item> RemainItemList;
    AccountStat AccountGrowthStat;
    FIELDS_OF(AccountStatLevelUpResponse, WEBResponseBase, RemainItemList, AccountGrowthStat)
};
