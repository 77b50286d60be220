#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/ids.h"
#include "core/patterns/Singleton.h"
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <span>

namespace TAV::Vyr::Api::Protocol {
struct ShopGoodsQty;
}

// Buys shop goods, and keeps how often the account has bought each.
class ShopManager : public Singleton<ShopManager> {
public:
    static ShopManager_ScheduleStatus GetBlackDiaSchedule(DateTime&, DateTime&, DateTime&, DateTime&)
    {
        return NotBuilt("ShopManager::GetBlackDiaSchedule", ShopManager_ScheduleStatus::Closed);
    }

    void OpenShopView(int32_t /*shopIndex*/) { return NotBuilt("ShopManager::OpenShopView"); }

    using ScheduleStatus = ShopManager_ScheduleStatus;

    // Takes the counts of purchases from a reply.
    void UpdateShopGoodsQtyList(std::span<const TAV::Vyr::Api::Protocol::ShopGoodsQty> counts);

    // Gives the weekly window in which red dia can be bought, and tells whether it is Opened or Closed now.
    static ScheduleStatus GetRedDiaSchedule(DateTime& openTime, DateTime& closeTime, DateTime& nextOpenTime);

    // Returns the store's own price text for goods that it sells, and otherwise the row's price as an amount.
    static std::string PriceByType(const ShopGoodsProto& goods);

    // Returns 0 for goods that the account has no record of.
    int32_t BuyCount(int32_t shopIndex, int32_t goodsIndex) const;

    // Tells whether a prerequisite has been bought at least `purchaseCount` times.
    bool AvailableForPurchase(int32_t shopIndex, int32_t beforeGoodsIndex, int32_t purchaseCount) const
    {
        return BuyCount(shopIndex, beforeGoodsIndex) >= purchaseCount;
    }
};
