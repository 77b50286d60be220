#pragma once
// redDiaStorage/...: the exchange of FM for black dia, and the sale of red dia. Sent by ItemCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// The red dia on sale.
struct RedDiaStorage {
    int64_t amount = 0, accAmount = 0;
    int64_t startTime = 0, sellTime = 0, endTime = 0; // ms since 1970
    FIELDS(RedDiaStorage, amount, accAmount, startTime, sellTime, endTime)
};

// redDiaStorage/exchangeInfo
struct BlackDiaExchangeInfoRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(BlackDiaExchangeInfoRequest, WEBRequestBase)
};

struct BlackDiaExchangeInfoResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    int32_t exchangeAmount = 0, exchangeLimit = 0;
    std::optional<RedDiaStorage> redDiaStorage;
    core::Decimal exchangeRate;
    int32_t executeRemain = 0;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(BlackDiaExchangeInfoResponse, WEBResponseBase, serverUtcTime, accountMoney, exchangeAmount, exchangeLimit,
              redDiaStorage, exchangeRate, executeRemain, characterFatigueList)
};

// redDiaStorage/exchangeRefresh
struct BlackDiaExchangeRefreshRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(BlackDiaExchangeRefreshRequest, WEBRequestBase)
};

struct BlackDiaExchangeRefreshResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    std::optional<RedDiaStorage> redDiaStorage;
    int32_t executeRemain = 0;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(BlackDiaExchangeRefreshResponse, WEBResponseBase, serverUtcTime, accountMoney, redDiaStorage,
              executeRemain, characterFatigueList)
};

// redDiaStorage/exchangeExecute
struct BlackDiaExchangeExecuteRequest : WEBAPI::WEBRequestBase {
    int32_t useFm = 0;
    FIELDS_OF(BlackDiaExchangeExecuteRequest, WEBRequestBase, useFm)
};

struct BlackDiaExchangeExecuteResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(BlackDiaExchangeExecuteResponse, WEBResponseBase, serverUtcTime, accountMoney, characterFatigueList)
};

// redDiaStorage/buyInfo
struct RedDiaBuyInfoRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(RedDiaBuyInfoRequest, WEBRequestBase)
};

struct RedDiaBuyInfoResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    std::optional<RedDiaStorage> redDiaStorage;
    core::Decimal buyRate;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(RedDiaBuyInfoResponse, WEBResponseBase, serverUtcTime, accountMoney, redDiaStorage, buyRate,
              characterFatigueList)
};

// redDiaStorage/buyRefresh
struct RedDiaBuyInfoRefreshRequest : WEBAPI::WEBRequestBase {
    FIELDS_OF(RedDiaBuyInfoRefreshRequest, WEBRequestBase)
};

struct RedDiaBuyInfoRefreshResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    std::optional<RedDiaStorage> redDiaStorage;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(RedDiaBuyInfoRefreshResponse, WEBResponseBase, serverUtcTime, accountMoney, redDiaStorage,
              characterFatigueList)
};

// redDiaStorage/buyExecute
struct RedDiaBuyExecuteRequest : WEBAPI::WEBRequestBase {
    int32_t buyRedDia = 0;
    FIELDS_OF(RedDiaBuyExecuteRequest, WEBRequestBase, buyRedDia)
};

struct RedDiaBuyExecuteResponse : WEBAPI::WEBResponseBase {
    int64_t serverUtcTime = 0;
    std::optional<api::AccountMoney> accountMoney;
    std::optional<RedDiaStorage> redDiaStorage;
    std::vector<FighterFatigueInfo> characterFatigueList;
    FIELDS_OF(RedDiaBuyExecuteResponse, WEBResponseBase, serverUtcTime, accountMoney, redDiaStorage,
              characterFatigueList)
};
