#pragma once
// billing/...: purchases in the store. Sent by ItemCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/LogMessages.h"
#include "data/messages/MessageBase.h"
#include "data/messages/ShopMessages.h"

namespace TAV::Vyr::Api::Protocol {
// billing/vqbillInitialize
struct BillingInitializeRequest : WEBAPI::WEBRequestBase {
    int32_t shopIndex = 0, shopGoodsIndex = 0;
    std::string itemId, storeType, joinedCountryCode, localeCode;
    FIELDS_OF(BillingInitializeRequest, WEBRequestBase, shopIndex, shopGoodsIndex, itemId, storeType, joinedCountryCode,
              localeCode)
};

struct BillingInitializeResponse : WEBAPI::WEBResponseBase {
    std::string InitializeResult;
    FIELDS_OF(BillingInitializeResponse, WEBResponseBase, InitializeResult)
};

// billing/vqbillVerify
struct BillingVerifyVqbillRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::string StoreType, VerifyType, Purchases;
    bool RemainTransactions = false;
    std::optional<VelquorSLogSendRequest> VelquorSlog;
    std::string ApplicationId, TimeZone;
    FIELDS_OF(BillingVerifyVqbillRequest, WEBRequestBase, BattlePoint, StoreType, VerifyType, Purchases,
              RemainTransactions, VelquorSlog, ApplicationId, TimeZone)
};

struct BillingVerifyVqbillResponse : WEBAPI::WEBResponseBase {
    int32_t ResCode = 0;
    std::string VerifyResult;
    std::vector<ShopGoodsQty> ShopGoodsQtyList;
    std::vector<Item> itemList;
    std::optional<Protocol::AccountMoney> AccountMoney;
    bool PostSendFlag = false;
    FIELDS_OF(BillingVerifyVqbillResponse, WEBResponseBase, ResCode, VerifyResult, ShopGoodsQtyList, itemList,
              AccountMoney, PostSendFlag)
};

// billing/billrewardVerify
struct BillingVerifyBillrewardRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::string StoreType;
    bool Login = false;
    std::string ApplicationId, TimeZone;
    FIELDS_OF(BillingVerifyBillrewardRequest, WEBRequestBase, BattlePoint, StoreType, Login, ApplicationId, TimeZone)
};

struct BillingVerifyBillrewardResponse : WEBAPI::WEBResponseBase {
    std::string RePayFlag;
    FIELDS_OF(BillingVerifyBillrewardResponse, WEBResponseBase, RePayFlag)
};
} // namespace TAV::Vyr::Api::Protocol
