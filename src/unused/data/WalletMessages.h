#pragma once

// Nothing uses these messages yet. Those in use are in data/messages/WalletMessages.h.

namespace VYRQuilvex {
struct MarketPrice {
    std::string priceMajor;
    std::string priceMinor;
    FIELDS(MarketPrice, priceMajor, priceMinor)
};
} // namespace VYRQuilvex
