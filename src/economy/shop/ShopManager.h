#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/purchase.h"
#include "core/patterns/Singleton.h"
#include "core/time/DateTime.h"
#include "data/tables/Fwd.h"
#include "net/web/WebCall.h"

#include <map>
#include <span>
#include <vector>

class BattlePassData;

namespace TAV::Vyr::Api::Protocol {
struct ShopGoodsBuyResponse;
struct ShopGoodsQty;
struct ShopGoodsQtyListResponse;
} // namespace TAV::Vyr::Api::Protocol

// Opens the shop, buys its goods, and keeps how often the account has bought each. Replies are applied even when the
// screen that asked is gone; after a refusal no callback runs.
class ShopManager : public Singleton<ShopManager> {
public:
    using ScheduleStatus = ShopManager_ScheduleStatus;

    // --- The shop screen ---

    // Opens the shop on a tab, or on the first for 0. On the way it asks for the player's age where that is required,
    // and settles open purchases. In the shop it only changes the tab.
    void OpenShopView(int32_t shopIndex);

    void GotoShop(int32_t shopIndex);

    // --- Counts of purchases ---

    WebCall RequestShopGoodsQtyList(int32_t shopIndex, Then<int32_t> withShopIndex);

    // Takes the counts from a reply, and drops the known ones whose period is over.
    void UpdateShopGoodsQtyList(std::span<const TAV::Vyr::Api::Protocol::ShopGoodsQty> counts);

    // ItemCalls applies its replies through the Recv functions, even when nobody waits for them any more.
    void RecvShopGoodsQtyList(const TAV::Vyr::Api::Protocol::ShopGoodsQtyListResponse& reply);
    void RecvShopGoodsBuy(const TAV::Vyr::Api::Protocol::ShopGoodsBuyResponse& reply);

    // Returns 0 for goods that the account has no record of.
    int32_t BuyCount(int32_t shopIndex, int32_t goodsIndex) const;

    // Tells whether a prerequisite has been bought at least `purchaseCount` times.
    bool AvailableForPurchase(int32_t shopIndex, int32_t beforeGoodsIndex, int32_t purchaseCount) const
    {
        return BuyCount(shopIndex, beforeGoodsIndex) >= purchaseCount;
    }

    // --- Buying ---

    // Buys one unit, in the store or for a currency. `OnBuyComplete` gets the index of the goods. These come by mail,
    // except those of a battle pass. Does nothing while a purchase for a currency awaits its answer, nor in the second
    // after a purchase from a shop.
    void BuyGoods(int32_t shopGoodsIndex, Then<int32_t> OnBuyComplete);

    // Returns the store's own price text for goods that it sells, and otherwise the row's price as an amount.
    static std::string PriceByType(const ShopGoodsProto& goods);

    // `endTime` is in milliseconds since 1970.
    static std::string ShopRemainTime(int64_t endTime);

    // --- The popup store, which offers one kind of goods in the lobby ---

    // Calls back at once, with 0, when no popup store is open.
    WebCall RequestPopupStoreQtyList(Then<int32_t> withShopIndex);

    // When the offer ends, in milliseconds since 1970. Is 0 for goods without an end, whatever the shop's.
    static int64_t PopupStoreCloseTime(const ShopProto& shop, const ShopGoodsProto& goods);

    void OpenPopupStore(Then<> closed);
    void OnClickPopupStoreBuy(int32_t shopGoodsIndex);
    void OnBuyPopupStore(int32_t shopIndex);

    // --- Battle passes ---

    // These offer the goods of a battle pass, and do nothing when the table lacks them. `bought` runs after the
    // purchase, and `ended` in its place when the pass has closed meanwhile. They are defined in PassPurchase.cpp.
    void OpenPopupPassUpgrade(Then<> bought, Then<> ended, const BattlePassData& pass);
    void OpenPopupPassPoint(Then<> bought, Then<> ended, const BattlePassData& pass);

    // --- The week of the exchanges ---

    // Places a text such as "2,10:00" (Monday; 1 is Sunday) in the server's current week. An empty text, or an
    // impossible time of day, gives the zero time.
    static DateTime GetWeekdayTime(std::string_view text);

    // Gives this week's window of the black-dia exchange, which settles from `openTime` and trades from `calcTime`.
    // `nextOpenTime` is next week's `calcTime`, even while this week's lies ahead.
    static ScheduleStatus GetBlackDiaSchedule(DateTime& openTime, DateTime& calcTime, DateTime& closeTime,
                                              DateTime& nextOpenTime);

    // Gives the weekly window in which red dia can be bought, and tells whether it is Opened or Closed now.
    static ScheduleStatus GetRedDiaSchedule(DateTime& openTime, DateTime& closeTime, DateTime& nextOpenTime);

    // --- Nothing calls these yet ---

    // These two replace and run what follows the running purchase in the store.
    void SetInAppPurchaseCompleteCallback(std::function<void()> action);
    void InvokeInAppPurchaseComplete();

    void ClearShopBuyInfo() { m_shopGoodsBuyInfo.clear(); }

private:
    struct BuyRecord {
        int32_t buyCount = 0;
        int64_t resetTime = 0; // ms since 1970
    };

    // The key is the index of the shop and that of the goods.
    std::map<std::pair<int32_t, int32_t>, BuyRecord> m_shopGoodsBuyInfo;

    // The last purchase for a currency.
    WebCall m_purchase;

    // Nothing is bought before this Clock::UnscaledTime. A tap on a price pays without a question, and the server may
    // answer between the two clicks of a double click. Other goods may then lie under the second one.
    double m_nextPurchase = 0;
};
