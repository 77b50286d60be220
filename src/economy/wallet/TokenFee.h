#pragma once
#include "core/math/Decimal.h"

#include <algorithm>

// What buying tokens costs besides their FM: a share of their price, but never below `least`. The numbers are those of
// the configuration.
struct TokenFee {
    int32_t rate = 0;            // ten-thousandths
    core::Decimal blackDiaPrice; // US dollars
    core::Decimal least;         // black dia

    // Returns the share of one token's price.
    core::Decimal InDollars(const core::Decimal& tokenPrice) const
    {
        return core::Decimal::Scaled(rate, 4) * tokenPrice;
    }

    // Returns black dia. The token's price is in US dollars.
    core::Decimal For(int32_t tokens, const core::Decimal& tokenPrice) const
    {
        const core::Decimal fee = blackDiaPrice > 0 ? InDollars(tokenPrice) * tokens / blackDiaPrice : core::Decimal();
        return std::max(fee, least).Floor(3);
    }
};
