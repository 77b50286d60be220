#pragma once
#include "core/math/Decimal.h"
#include "data/messages/MessageFwd.h"

#include <string>

namespace VYRQuilvex {
struct ExchangePriceResponse;
} // namespace VYRQuilvex

// Tokens, their worth in FM and the fee, as the player has seen them side by side.
struct TokenQuote {
    int32_t zrt = 0;
    int64_t fm = 0;

    // Black dia. Only who buys tokens pays a fee.
    core::Decimal fee = 0;
};

// The wallet server's latest rate between FM and tokens, and what follows from it for the player's balances.
struct TokenRate {
    // A ratio below 1 is ignored. A price that is no number counts as 0.
    void Update(const VYRQuilvex::ExchangePriceResponse& reply);

    int64_t FMOf(int32_t zrt) const { return int64_t{zrt} * m_exchangeRatio; }

    // Is false for a quote that was made at another ratio.
    bool Honours(const TokenQuote& quote) const { return FMOf(quote.zrt) == quote.fm; }

    // The most tokens whose FM fit into a request.
    int32_t MaxZRT() const { return INT32_MAX / m_exchangeRatio; }

    // Returns the black dia that buying tokens costs besides the FM.
    core::Decimal FM2ZRTFee(int32_t zrt) const;

    bool CanPayFee(int32_t zrt) const;
    bool IsAffordable(int32_t zrt) const;

    // Returns the most tokens that the player's FM and black dia pay for, but at least the minimum of an exchange.
    int32_t MostAffordable() const;

    // FM for one token.
    int32_t m_exchangeRatio = 1000;

    // US dollars for one token, floored to three decimals.
    core::Decimal m_FM2ZRTPrice;

    // The price as the server wrote it, which it wants back with an exchange.
    std::string m_strFM2ZRTPrice;
};
