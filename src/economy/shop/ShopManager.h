#pragma once
#include "app/ui/Then.h"
#include "core/diagnostics/NotBuilt.h"
#include "core/ids.h"
#include "core/patterns/Singleton.h"
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"

#include <span>

class BattlePassData;

namespace TAV::Vyr::Api::Protocol {
struct ShopGoodsQty;
}

// Buys shop goods, and keeps how often the account has bought each.
class ShopManager : public Singleton<ShopManager> {
public:
    void OpenShopView(int32_t /*shopIndex*/) { return NotBuilt("ShopManager::OpenShopView"); }

    using ScheduleStatus = ShopManager_ScheduleStatus;

    void RequestShopGoodsQtyList(int32_t shopIndex, Then<int32_t> withShopIndex);

    void BuyGoods(int32_t /*shopGoodsIndex*/, Then<int32_t> /*OnBuyComplete*/)
    {
        return NotBuilt("ShopManager::BuyGoods");
    }

    // These offer the goods of a battle pass, and do nothing when the table lacks them. `bought` runs after the
    // purchase, and `ended` in its place when the pass has closed meanwhile. They are defined in PassPurchase.cpp.
    void OpenPopupPassUpgrade(Then<> bought, Then<> ended, const BattlePassData& pass);
    void OpenPopupPassPoint(Then<> bought, Then<> ended, const BattlePassData& pass);

    // Takes the counts of purchases from a reply.
    void UpdateShopGoodsQtyList(std::span<const TAV::Vyr::Api::Protocol::ShopGoodsQty> counts);

    // Places a text such as "2,10:00" (Monday; 1 is Sunday) in the server's current week. An empty text, or an
    // impossible time of day, gives the zero time.
    static DateTime GetWeekdayTime(std::string_view text);

    // Gives this week's window of the black-dia exchange, which settles from `openTime` and trades from `calcTime`.
    static ScheduleStatus GetBlackDiaSchedule(DateTime& openTime, DateTime& calcTime, DateTime& closeTime,
                                              DateTime& nextOpenTime);

    // Gives the weekly window in which red dia can be bought, and tells whether it is Opened or Closed now.
    static ScheduleStatus GetRedDiaSchedule(DateTime& openTime, DateTime& closeTime, DateTime& nextOpenTime);

    // Returns the store's own price text for goods that it sells, and otherwise the row's price as an amount.
    static std::string PriceByType(const ShopGoodsProto& goods);

    void RequestPopupStoreQtyList(Then<int32_t> /*withShopIndex*/)
    {
        return NotBuilt("ShopManager::RequestPopupStoreQtyList");
    }

    void OpenPopupStore(Then<> /*closed*/) { return NotBuilt("ShopManager::OpenPopupStore"); }

    static std::string ShopRemainTime(int64_t /*endTime*/)
    {
        return NotBuilt("ShopManager::ShopRemainTime", std::string());
    }

    // Returns 0 for goods that the account has no record of.
    int32_t BuyCount(int32_t shopIndex, int32_t goodsIndex) const;

    // Tells whether a prerequisite has been bought at least `purchaseCount` times.
    bool AvailableForPurchase(int32_t shopIndex, int32_t beforeGoodsIndex, int32_t purchaseCount) const
    {
        return BuyCount(shopIndex, beforeGoodsIndex) >= purchaseCount;
    }
};
