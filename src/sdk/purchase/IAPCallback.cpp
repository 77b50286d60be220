#include "sdk/purchase/IAPCallback.h"

namespace VelquorS {
static IAPResult ReadStoreResult(const CallbackMessage& message)
{
    try {
        // A result without a code would read as a success.
        const MaybeResult result = message.GetResult();
        if (result && Utils::Find(message.messageDic.at("result"), "code"))
            return {result->Code, result->DetailCode, result->Message};
    } catch (const ReadError& error) {
        Log::Warning(fmt::format("[IAPCallback] The result could not be read: {}", error.what()));
    }
    return IAPResult::Unreadable();
}

static int32_t ListenToStore(std::string logPrefix, IAP::CreateIAPDelegate callback)
{
    return IAPKit.Listen(bool(callback), std::move(logPrefix),
                         [callback](const CallbackMessage& message) { callback(ReadStoreResult(message)); });
}

// Listens for a result and the value that `read` makes. A purchase flow waits for its delegate, so that is called
// also when the value can't be read: with a failure and `fallback`.
template <class Delegate, class Value>
static int32_t ListenToStore(std::string logPrefix, Delegate callback, Value (*read)(const CallbackMessage&),
                             Value fallback = {})
{
    const auto answer = [callback, read, fallback](const CallbackMessage& message) {
        IAPResult result = ReadStoreResult(message);
        Value value = fallback;
        try {
            value = read(message);
        } catch (const ReadError& error) {
            Log::Warning(fmt::format("[IAPCallback] The answer could not be read: {}", error.what()));
            result = IAPResult::Unreadable();
        }
        callback(result, value);
    };
    return IAPKit.Listen(bool(callback), std::move(logPrefix), answer);
}

// One broken element must not keep the others from being delivered.
template <class Record>
static std::optional<std::vector<Record>> ReadStoreRecords(const Json* list)
{
    if (!list || list->empty())
        return std::nullopt;
    std::vector<Record> records;
    for (const Json& element : *list) {
        try {
            records.push_back(Record::FromDictionary(element));
        } catch (const ReadError& error) {
            engine::Log::Warning("[IAPCallback] An element was skipped: {}", error.what());
        }
    }
    return records;
}

static std::optional<Purchase> ReadPurchase(const CallbackMessage& message)
{
    const Json* dic = message.GetDictionary("purchase");
    if (!dic || dic->empty())
        return std::nullopt;
    return Purchase::FromDictionary(*dic);
}

static IAP::PurchaseList ReadPurchases(const CallbackMessage& message)
{
    return ReadStoreRecords<Purchase>(message.GetList("purchases"));
}

static IAP::SkuList ReadSkus(const CallbackMessage& message)
{
    return ReadStoreRecords<IAPSku>(message.GetList("skuList"));
}

static IAP::SkuCustomList ReadCustomSkus(const CallbackMessage& message)
{
    return Utils::ReadList(message.GetList("skuList"),
                           [](const Json& element) { return IAPSkuCustom::FromText(Utils::TextOf(element)); });
}

static IAP::ProductIdList ReadProductOrder(const CallbackMessage& message)
{
    return Utils::ReadList(message.GetList("productOrder"), Utils::TextOf);
}

static PromoVisibility ReadVisibility(const CallbackMessage& message)
{
    const auto visibility = PromoVisibility(message.GetInt("visibility"));
    const bool isKnown = visibility >= PromoVisibility::HIDE && visibility <= PromoVisibility::DEFAULT;
    return isKnown ? visibility : PromoVisibility::ERROR;
}

// Drops nulls, empty arrays and the empty objects of arrays. An empty object elsewhere becomes null.
static Json ParseJsonDic(const Json& value)
{
    if (!value.is_structured())
        return value;
    if (value.empty())
        return {};
    Json kept(value.type());
    for (auto member = value.begin(); member != value.end(); ++member) {
        if (value.is_array() && !member->empty())
            kept.push_back(ParseJsonDic(*member));
        else if (value.is_object() && (member->is_object() || !member->empty()))
            kept[member.key()] = ParseJsonDic(*member);
    }
    return kept;
}

static Json ReadSubscriptions(const CallbackMessage& message)
{
    Json subscriptions = Json::array();
    if (const Json* list = message.GetList("subscriptionStatusList"))
        for (const Json& element : *list)
            if (element.is_object())
                subscriptions.push_back(ParseJsonDic(element));
    return subscriptions;
}

int32_t IAPCallback::SetGetRemainTransactionsCallback(IAP::GetRemainTransactionsDelegate callback)
{
    return ListenToStore("[IAPCallback] GetRemainTransactionsCallback: ", callback, ReadPurchases);
}

int32_t IAPCallback::SetConsumeItemsCallback(IAP::ConsumeItemsDelegate callback)
{
    return ListenToStore("[IAPCallback] ConsumeItemsCallback: ", callback);
}

int32_t IAPCallback::SetPurchaseCallback(IAP::PurchaseDelegate callback)
{
    return ListenToStore("[IAPCallback] PurchaseCallback: ", callback, ReadPurchase);
}

int32_t IAPCallback::SetSkuListCallback(IAP::SkuListDelegate callback)
{
    return ListenToStore("[IAPCallback] SkuListCallback: ", callback, ReadSkus);
}

// --- Nothing calls these yet ---

int32_t IAPCallback::SetCreateIAPCallback(IAP::CreateIAPDelegate callback)
{
    return ListenToStore("[IAPCallback] CreateIAPCallback: ", callback);
}

int32_t IAPCallback::SetSkuListCustomCallback(IAP::SkuCustomDelegate callback)
{
    return ListenToStore("[IAPCallback] SkuListCustomCallback: ", callback, ReadCustomSkus);
}

int32_t IAPCallback::SetRegisterGooglePromoCallback(IAP::RegisterGooglePromoDelegate callback)
{
    return ListenToStore("[IAPCallback] RegisterGooglePromoCallback: ", callback);
}

int32_t IAPCallback::SetIabBroadcastCallback(IAP::IabBroadcastDelegate callback)
{
    return IAPKit.Listen(bool(callback),
                         "[IAPCallback] IabBroadcastCallback: ", [callback](const CallbackMessage&) { callback(); });
}

int32_t IAPCallback::SetGetSubscriptionStatusCallback(IAP::GetSubscriptionStatusDelegate callback)
{
    return ListenToStore("[IAPCallback] GetSubscriptionStatusCallback: ", callback, ReadSubscriptions, Json::array());
}

int32_t IAPCallback::SetRestoreSubscriptionsCallback(IAP::RestoreSubscriptionsDelegate callback)
{
    return ListenToStore("[IAPCallback]RestoreSubscriptionsCallback: ", callback, ReadSubscriptions, Json::array());
}

int32_t IAPCallback::SetReplaceSubscriptionsCallback(IAP::ReplaceSubscriptionsDelegate callback)
{
    return ListenToStore("[IAPCallback] ReplaceSubscriptionsDelegate: ", callback, ReadPurchase);
}

int32_t IAPCallback::SetPromotionIAPCallback(IAP::PromotionIAPDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) {
        callback({ResultCode::OK, "Success."}, message.GetText("itemId"));
    };
    return IAPKit.Listen(bool(callback), "[IAPCallback] PromotionIAPCallback: ", read);
}

int32_t IAPCallback::SetPromotionOrderCallback(IAP::SetPromotionOrderDelegate callback)
{
    return ListenToStore("[IAPCallback] PromotionOrderCallback: ", callback);
}

int32_t IAPCallback::SetGetPromotionOrderCallback(IAP::GetPromotionOrderDelegate callback)
{
    return ListenToStore("[IAPCallback] GetPromotionOrderCallback: ", callback, ReadProductOrder);
}

int32_t IAPCallback::SetPromotionVisibilityCallback(IAP::SetPromotionVisibilityDelegate callback)
{
    return ListenToStore("[IAPCallback] PromotionVisibilityCallback: ", callback);
}

int32_t IAPCallback::SetGetPromotionVisibilityCallback(IAP::GetPromotionVisibilityDelegate callback)
{
    return ListenToStore("[IAPCallback] GetPromotionVisibilityCallback: ", callback, ReadVisibility,
                         PromoVisibility::ERROR);
}

int32_t IAPCallback::SetStoreCountryChangeCallback(IAP::StoreCountryChangeDelegate callback)
{
    const auto read = [callback](const CallbackMessage& message) { callback(message.GetText("storeCountry")); };
    return IAPKit.Listen(bool(callback), "[IAPCallback] SetStoreCountryChangeCallback: ", read);
}
} // namespace VelquorS
