#pragma once

namespace VYRQuilvex {
struct MarketPrice {
    std::string priceMajor;
    std::string priceMinor;
    FIELDS(MarketPrice, priceMajor, priceMinor)
};
} // namespace VYRQuilvex
