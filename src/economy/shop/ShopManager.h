#pragma once
#include "core/patterns/Singleton.h"

// Buys shop goods, and keeps how often the account has bought each.
class ShopManager : public Singleton<ShopManager> {
public:
    // Returns 0 for goods that the account has no record of.
    int32_t BuyCount(int32_t shopIndex, int32_t goodsIndex) const;

    // Tells whether a prerequisite has been bought at least `purchaseCount` times.
    bool AvailableForPurchase(int32_t shopIndex, int32_t beforeGoodsIndex, int32_t purchaseCount) const
    {
        return BuyCount(shopIndex, beforeGoodsIndex) >= purchaseCount;
    }
};
