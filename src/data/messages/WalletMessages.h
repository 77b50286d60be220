#pragma once
// quilvex/...: the wallet platform. Sent by WalletCalls; seals by ControllerCalls.
#include "data/messages/MessageBase.h"

// The messages of the wallet platform. A token amount travels as two texts: `major` is its integer part, and `minor`
// its fraction, padded with zeros to 18 digits.
namespace VYRQuilvex {
// "quilvex/checkWallet"
struct CheckWalletResponse : WEBAPI::WEBResponseBase {
    std::string address;
    std::string nickName;
    int32_t state = 0;
    std::string passwordHint;
    int32_t blockFlag = 0;
    int64_t blockEndTime = 0; // server milliseconds
    FIELDS_OF(CheckWalletResponse, WEBResponseBase, address, nickName, state, passwordHint, blockFlag, blockEndTime)
};

// "quilvex/marketPrice"
// Only functions of WalletCalls that nothing calls yet use this.
struct MarketPriceRequest : WEBAPI::WEBRequestBase {
    std::vector<std::string> currencies;
    FIELDS_OF(MarketPriceRequest, WEBRequestBase, currencies)
};

// "quilvex/exchangePrice"
struct ExchangePriceResponse : WEBAPI::WEBResponseBase {
    int32_t exchangeRatio = 0; // FM for one ZRT
    std::string price;         // USD for one ZRT
    int64_t resetTime = 0;     // milliseconds until the next price
    FIELDS_OF(ExchangePriceResponse, WEBResponseBase, exchangeRatio, price, resetTime)
};

// "quilvex/exchangeZRTtoFMV2"
struct ExchangeZRT2FMRequest : WEBAPI::WEBRequestBase {
    int32_t currencyExchangeIndex = 0;
    std::string transactionID;
    FIELDS_OF(ExchangeZRT2FMRequest, WEBRequestBase, currencyExchangeIndex, transactionID)
};

// "quilvex/exchangeFMtoZRT"
struct ExchangeFM2ZRTRequest : WEBAPI::WEBRequestBase {
    int32_t currencyExchangeIndex = 0;
    int32_t exchangeValue = 0; // FM spent
    int32_t exchangeRatio = 0;
    std::string exchangePrice;
    FIELDS_OF(ExchangeFM2ZRTRequest, WEBRequestBase, currencyExchangeIndex, exchangeValue, exchangeRatio, exchangePrice)
};

struct ChangeMoney {
    int32_t changeFm = 0;
    std::string changeZrtMajor;
    std::string changeZrtMinor;
    FIELDS(ChangeMoney, changeFm, changeZrtMajor, changeZrtMinor)
};

struct ExchangeResponse : WEBAPI::WEBResponseBase {
    std::optional<api::AccountMoney> accountMoney;
    std::optional<ChangeMoney> changeMoney;
    FIELDS_OF(ExchangeResponse, WEBResponseBase, accountMoney, changeMoney)
};

struct BalanceInfos {
    std::string tokenCode;
    int32_t tokenType = 0;
    std::string balanceMajor;
    std::string balanceMinor;
    std::string status;
    int64_t endtime = 0;
    FIELDS(BalanceInfos, tokenCode, tokenType, balanceMajor, balanceMinor, status, endtime)
};

// "quilvex/balance"
struct QuilvexBalanceResponse : WEBAPI::WEBResponseBase {
    // Returns the first balance of that token, whatever the case of its code, or null.
    const BalanceInfos* GetBalance(std::string_view tokenCode) const;

    // An empty list is an empty wallet. A reply without a list says nothing about the wallet.
    std::optional<std::vector<BalanceInfos>> responseInfo;
    int64_t exchangeResetTime = 0;
    int32_t exchangeBuyCount = 0; // today's exchanges of FM to ZRT
    FIELDS_OF(QuilvexBalanceResponse, WEBResponseBase, responseInfo, exchangeResetTime, exchangeBuyCount)
};

// "quilvex/exchangeRegistrationV2"
struct ExchangeRegistrationRequest : WEBAPI::WEBRequestBase {
    std::string tokenMajor;
    std::string tokenMinor;
    int32_t exchangeRatio = 0;
    int32_t transactionType = 0;
    FIELDS_OF(ExchangeRegistrationRequest, WEBRequestBase, tokenMajor, tokenMinor, exchangeRatio, transactionType)
};

struct ExchangeReceipt {
    std::string transactionID;
    int32_t state = 0;
    int32_t transactionType = 0;
    std::string tokenCode;
    std::string tokenMajor;
    std::string tokenMinor;
    FIELDS(ExchangeReceipt, transactionID, state, transactionType, tokenCode, tokenMajor, tokenMinor)
};

struct ExchangeRegistrationResponse : WEBAPI::WEBResponseBase {
    std::optional<ExchangeReceipt> transactionReceipt;
    FIELDS_OF(ExchangeRegistrationResponse, WEBResponseBase, transactionReceipt)
};

// "quilvex/seal" and "quilvex/unseal"
struct SealRequest : WEBAPI::WEBRequestBase {
    std::string tokenId;
    int32_t type = 0; // 1 controller, 2 jewel, 3 box
    FIELDS_OF(SealRequest, WEBRequestBase, tokenId, type)
};

struct SealResponse : WEBAPI::WEBResponseBase {
    int64_t sealCoolTime = 0;
    FIELDS_OF(SealResponse, WEBResponseBase, sealCoolTime)
};
} // namespace VYRQuilvex
