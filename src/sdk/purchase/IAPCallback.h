#pragma once
#include "sdk/bridge/Kit.h"
#include "sdk/purchase/IAP.h"

namespace VelquorS {
inline constexpr Kit IAPKit{.name = "IAP", .word = "iap", .version = IAP::VERSION};

// Turns the store's answers into records. Each function registers a delegate and returns the handler number to pass to
// the platform. The handlers stay for the process.
struct IAPCallback {
    static int32_t SetGetRemainTransactionsCallback(IAP::GetRemainTransactionsDelegate callback);
    static int32_t SetConsumeItemsCallback(IAP::ConsumeItemsDelegate callback);
    static int32_t SetPurchaseCallback(IAP::PurchaseDelegate callback);
    static int32_t SetSkuListCallback(IAP::SkuListDelegate callback);

    // Nothing calls these yet, except functions of IAP that nothing calls either.
    static int32_t SetCreateIAPCallback(IAP::CreateIAPDelegate callback);
    static int32_t SetSkuListCustomCallback(IAP::SkuCustomDelegate callback);
    static int32_t SetRegisterGooglePromoCallback(IAP::RegisterGooglePromoDelegate callback);
    static int32_t SetIabBroadcastCallback(IAP::IabBroadcastDelegate callback);
    static int32_t SetGetSubscriptionStatusCallback(IAP::GetSubscriptionStatusDelegate callback);
    static int32_t SetRestoreSubscriptionsCallback(IAP::RestoreSubscriptionsDelegate callback);
    static int32_t SetReplaceSubscriptionsCallback(IAP::ReplaceSubscriptionsDelegate callback);

    // These read the answers of stores that have promoted purchases and tell their country.
    static int32_t SetPromotionIAPCallback(IAP::PromotionIAPDelegate callback);
    static int32_t SetPromotionOrderCallback(IAP::SetPromotionOrderDelegate callback);
    static int32_t SetGetPromotionOrderCallback(IAP::GetPromotionOrderDelegate callback);
    static int32_t SetPromotionVisibilityCallback(IAP::SetPromotionVisibilityDelegate callback);
    static int32_t SetGetPromotionVisibilityCallback(IAP::GetPromotionVisibilityDelegate callback);
    static int32_t SetStoreCountryChangeCallback(IAP::StoreCountryChangeDelegate callback);
};
} // namespace VelquorS
