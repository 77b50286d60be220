#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// An exchange from one currency into another. Nothing reads exchangeMaterialType and the columns that limit it, which
// begin with exchangeAble.
struct CurrencyExchangeProto {
    int32_t currencyExchangeIndex = 0;
    int32_t currencyExchangeGroup = 0;
    int32_t unused = 0;
    int32_t order = 0;
    int32_t exchangeAbleType = 0;
    int32_t exchangeAbleCountResetValue = 0;
    int32_t exchangeAbleCount = 0;
    std::string exchangeName;
    int32_t exchangeMaterialType = 0;
    int32_t exchangeMaterialIndex = 0; // what the player gives
    GoodsType exchangeResultType{};
    int32_t exchangeResultIndex = 0; // what the player gets

    int32_t index() const { return currencyExchangeIndex; }

    CurrencyType ResultCurrencyType() const { return static_cast<CurrencyType>(exchangeResultIndex); }

    std::string Name() const;

    FIELDS(CurrencyExchangeProto, (2, currencyExchangeIndex), (3, currencyExchangeGroup), (4, unused), (5, order),
           (6, exchangeAbleType), (7, exchangeAbleCountResetValue), (8, exchangeAbleCount), (9, exchangeName),
           (10, exchangeMaterialType), (11, exchangeMaterialIndex), (12, exchangeResultType), (13, exchangeResultIndex))
};
} // namespace TAV::Table::Protocol
