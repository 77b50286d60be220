#pragma once
#include "core/ids/sdk.h"
#include "sdk/purchase/IAPResult.h"
#include "sdk/purchase/IAPSku.h"
#include "sdk/purchase/PurchaseRecords.h"

#include <map>

namespace VelquorS {
using PromoVisibility = ids::VelquorS_PromoVisibility;

// The platform's store. A delegate is called for every answer, also for a repeated one; an answer that can't be read
// gives the result EXCEPTION_OCCURE. A platform without the kit never answers. The operations return what the platform
// returns.
struct IAP {
    // A list of purchases or products is absent when the answer has none.
    using PurchaseList = std::optional<std::vector<Purchase>>;
    using SkuList = std::optional<std::vector<IAPSku>>;
    using SkuCustomList = std::optional<std::vector<IAPSkuCustom>>;
    using ProductIdList = std::optional<std::vector<std::string>>;

    using CreateIAPDelegate = std::function<void(const IAPResult&)>;
    using ConsumeItemsDelegate = CreateIAPDelegate;
    using RegisterGooglePromoDelegate = CreateIAPDelegate;
    using SetPromotionOrderDelegate = CreateIAPDelegate;
    using SetPromotionVisibilityDelegate = CreateIAPDelegate;
    using PurchaseDelegate = std::function<void(const IAPResult&, const std::optional<Purchase>&)>;
    using ReplaceSubscriptionsDelegate = PurchaseDelegate;
    using GetRemainTransactionsDelegate = std::function<void(const IAPResult&, const PurchaseList&)>;
    using SkuListDelegate = std::function<void(const IAPResult&, const SkuList&)>;
    using SkuCustomDelegate = std::function<void(const IAPResult&, const SkuCustomList&)>;
    using IabBroadcastDelegate = std::function<void()>;
    using PromotionIAPDelegate = std::function<void(const IAPResult&, const std::string& itemId)>;
    using GetPromotionOrderDelegate = std::function<void(const IAPResult&, const ProductIdList&)>;
    using GetPromotionVisibilityDelegate = std::function<void(const IAPResult&, PromoVisibility)>;
    using StoreCountryChangeDelegate = std::function<void(const std::string& newStoreCountry)>;
    using StartPurchaseDelegate = std::function<void(const PurchaseStartData&)>;

    // The list is a JSON array with one object for each subscription, or null for an empty one.
    using GetSubscriptionStatusDelegate =
        std::function<void(const IAPResult&, const nlohmann::ordered_json& subscriptionStatusList)>;
    using RestoreSubscriptionsDelegate = GetSubscriptionStatusDelegate;

    static constexpr const char* VERSION = "4.8.0.1.1";

    static std::string getVersion() { return VERSION; }

    // `serverResponse` is the game server's order.
    static int32_t purchase(const std::string& serverResponse, PurchaseDelegate callback);
    static int32_t purchase(const PurchaseData& purchaseData, PurchaseDelegate listener);

    // Finishes the purchases that the game server has verified. `isPurchase` is false after a recovery.
    static int32_t consumeItems(bool isPurchase, const std::string& serverResponse, ConsumeItemsDelegate callback);
    static int32_t consumeItems(const ConsumeData& consumeData, ConsumeItemsDelegate listener);

    // Asks for the purchases that were never consumed.
    static int32_t getRemainTransactions(GetRemainTransactionsDelegate callback);

    static int32_t skuList(SkuListDelegate callback);

    static int32_t skuList(const SkuData&, SkuListDelegate listener) { return skuList(std::move(listener)); }

    static int32_t skuList(std::string_view /*storeType*/, SkuListDelegate callback)
    {
        return skuList(std::move(callback));
    }

    // Nothing calls these yet.

    static std::string getStoreType();

    // Only logs the zone.
    static void setZone(std::string_view zone);
    static void setUseVqsLog(bool isUsed);
    static void setUseSkuAlert(bool isUsed);

    // No other operation needs this one first. An empty store type fails at once.
    static bool createIAP(const std::string& storeType, CreateIAPDelegate callback);
    static bool createIAP(const std::string& type, bool debuggable, std::string_view gameCode,
                          CreateIAPDelegate callback);

    // The platform's method takes no handler number, so the platform can't answer it.
    static void skuListCustom(const SkuData& skuData, SkuCustomDelegate callback);

    static bool setStartPurchaseDelegate(const StartPurchaseDelegate&) { return false; }

    static bool registerGooglePromoListener(RegisterGooglePromoDelegate callback, IabBroadcastDelegate receiver);
    static bool unregisterGooglePromoListener();

    // Android has no promoted purchases. These five answer NO_SUPPORTED_API at once, and return false.
    static bool setIapObserver(const PromotionIAPDelegate& callback);
    static bool getPromotionOrder(const GetPromotionOrderDelegate& callback);
    static bool setPromotionOrder(const std::vector<std::string>& productIdList,
                                  const SetPromotionOrderDelegate& callback);
    static bool getPromotionVisibility(std::string_view productId, const GetPromotionVisibilityDelegate& callback);
    static bool setPromotionVisibility(std::string_view productId, PromoVisibility visibility,
                                       const SetPromotionVisibilityDelegate& callback);

    static int32_t getSubscriptionStatus(GetSubscriptionStatusDelegate callback);
    static int32_t restoreSubscriptions(RestoreSubscriptionsDelegate callback);
    static void replaceSubscriptions(const std::string& serverResponse, ReplaceSubscriptionsDelegate callback);

    // An older form, which sends an empty order.
    static void replaceSubscriptions(const std::map<std::string, std::string>& skus,
                                     ReplaceSubscriptionsDelegate callback);

    // Android tells no store country. These two only log that.
    static std::string GetStoreCountry();
    static void SetStoreCountryChangeDelegate(const StoreCountryChangeDelegate& callback);
};
} // namespace VelquorS
