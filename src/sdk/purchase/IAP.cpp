#include "sdk/purchase/IAP.h"

#include "sdk/purchase/IAPCallback.h"

namespace VelquorS {
// Answers an operation that Android's store lacks. `values` follow the result.
template <class Delegate, class... Values>
static bool RefuseInThisMarket(std::string_view operation, const Delegate& callback, Values... values)
{
    IAPKit.Refuse(operation);
    if (IAPKit.IsAndroid() && callback)
        callback({ResultCode::NO_SUPPORTED_API, "This API is not supported in this market."}, values...);
    return false;
}

int32_t IAP::purchase(const std::string& serverResponse, PurchaseDelegate callback)
{
    return java::As<int32_t>(IAPKit.Run("purchase", {serverResponse, IAPCallback::SetPurchaseCallback(callback)}));
}

int32_t IAP::purchase(const PurchaseData& purchaseData, PurchaseDelegate listener)
{
    return purchase(purchaseData.serverResponse, std::move(listener));
}

int32_t IAP::consumeItems(bool isPurchase, const std::string& serverResponse, ConsumeItemsDelegate callback)
{
    const int32_t handler = IAPCallback::SetConsumeItemsCallback(callback);
    return java::As<int32_t>(IAPKit.Run("consumeItems", {isPurchase, serverResponse, handler}));
}

int32_t IAP::consumeItems(const ConsumeData& consumeData, ConsumeItemsDelegate listener)
{
    return consumeItems(consumeData.isPurchase, consumeData.serverResponse, std::move(listener));
}

int32_t IAP::getRemainTransactions(GetRemainTransactionsDelegate callback)
{
    const int32_t handler = IAPCallback::SetGetRemainTransactionsCallback(callback);
    return java::As<int32_t>(IAPKit.Run("getRemainTransactions", {handler}));
}

int32_t IAP::skuList(SkuListDelegate callback)
{
    return java::As<int32_t>(IAPKit.Run("skuList", {IAPCallback::SetSkuListCallback(callback)}));
}

// --- Nothing calls these yet ---

std::string IAP::getStoreType()
{
    return IAPKit.IsAndroid() ? "googleplay" : "";
}

void IAP::setZone(std::string_view zone)
{
    IAPKit.Trace("setZone");
    Log::Debug(zone);
}

void IAP::setUseVqsLog(bool isUsed)
{
    IAPKit.Run("setUseVqsLog", {isUsed});
}

void IAP::setUseSkuAlert(bool isUsed)
{
    IAPKit.Run("setUseSkuAlert", {isUsed});
}

bool IAP::createIAP(const std::string& storeType, CreateIAPDelegate callback)
{
    IAPKit.Trace("createIAP");
    if (!storeType.empty())
        return IAPKit.Get<bool>("createIAP", {storeType, IAPCallback::SetCreateIAPCallback(callback)});
    if (callback)
        callback({ResultCode::INITIALIZE_FAIL, "Initialize Fail."});
    return false;
}

bool IAP::createIAP(const std::string& type, bool, std::string_view, CreateIAPDelegate callback)
{
    return createIAP(type, std::move(callback));
}

void IAP::skuListCustom(const SkuData& skuData, SkuCustomDelegate callback)
{
    IAPCallback::SetSkuListCustomCallback(callback);
    IAPKit.Run("skuListCustom", {skuData.toJSONString()});
}

bool IAP::registerGooglePromoListener(RegisterGooglePromoDelegate callback, IabBroadcastDelegate receiver)
{
    const int32_t registration = IAPCallback::SetRegisterGooglePromoCallback(callback);
    const int32_t broadcast = IAPCallback::SetIabBroadcastCallback(receiver);
    return java::As<bool>(IAPKit.Run("registerGooglePromoListener", {broadcast, registration}));
}

bool IAP::unregisterGooglePromoListener()
{
    return java::As<bool>(IAPKit.Run("unregisterGooglePromoListener"));
}

bool IAP::setIapObserver(const PromotionIAPDelegate& callback)
{
    return RefuseInThisMarket("setIapObserver", callback, std::string());
}

bool IAP::getPromotionOrder(const GetPromotionOrderDelegate& callback)
{
    return RefuseInThisMarket("getPromotionOrder", callback, std::vector<std::string>());
}

bool IAP::setPromotionOrder(const std::vector<std::string>&, const SetPromotionOrderDelegate& callback)
{
    return RefuseInThisMarket("setPromotionOrder", callback);
}

bool IAP::getPromotionVisibility(std::string_view, const GetPromotionVisibilityDelegate& callback)
{
    return RefuseInThisMarket("getPromotionVisibility", callback, PromoVisibility::ERROR);
}

bool IAP::setPromotionVisibility(std::string_view, PromoVisibility, const SetPromotionVisibilityDelegate& callback)
{
    return RefuseInThisMarket("setPromotionVisibility", callback);
}

int32_t IAP::getSubscriptionStatus(GetSubscriptionStatusDelegate callback)
{
    const int32_t handler = IAPCallback::SetGetSubscriptionStatusCallback(callback);
    return java::As<int32_t>(IAPKit.Run("getSubscriptionStatus", {handler}));
}

int32_t IAP::restoreSubscriptions(RestoreSubscriptionsDelegate callback)
{
    const int32_t handler = IAPCallback::SetRestoreSubscriptionsCallback(callback);
    return java::As<int32_t>(IAPKit.Run("restoreSubscriptions", {handler}));
}

void IAP::replaceSubscriptions(const std::string& serverResponse, ReplaceSubscriptionsDelegate callback)
{
    IAPKit.Run("replaceSubscriptions", {serverResponse, IAPCallback::SetReplaceSubscriptionsCallback(callback)});
}

void IAP::replaceSubscriptions(const std::map<std::string, std::string>&, ReplaceSubscriptionsDelegate callback)
{
    const int32_t handler = IAPCallback::SetReplaceSubscriptionsCallback(callback);
    IAPKit.Run("replaceSubscriptions", {std::string(), handler}, "(deprecated)");
}

std::string IAP::GetStoreCountry()
{
    IAPKit.Trace("GetStoreCountry");
    engine::Log::Info("GetStoreCountry() is not supported on this platform");
    return {};
}

void IAP::SetStoreCountryChangeDelegate(const StoreCountryChangeDelegate&)
{
    IAPKit.Trace("SetStoreCountryChangeDelegate");
    engine::Log::Info("SetStoreCountryChangeDelegate() is not supported on this platform");
}
} // namespace VelquorS
