#include "sdk/purchase/Purchase.h"

#include "engine/base/Log.h"
#include "sdk/bridge/Json.h"

namespace VelquorS {
// The texts that all readers and writers share, in the order in which they are written.
static constexpr std::pair<const char*, MaybeText Purchase::*> PurchaseTexts[] = {
    {Purchase::KEY_STORE_TYPE, &Purchase::storeType},
    {Purchase::KEY_APPID, &Purchase::applicationId},
    {Purchase::KEY_PRODUCTID, &Purchase::productId},
    {Purchase::KEY_TRANACTIONID_ONMARKET, &Purchase::transactionIdOnMarket},
    {Purchase::KEY_CURRENCY_CODE_ONMARKET, &Purchase::currencyCodeOnMarket},
    {Purchase::KEY_AMOUNT_MICROS_ONMARKET, &Purchase::amountMicrosOnMarket},
    {Purchase::KEY_IP_ADDR, &Purchase::ipaddr},
    {Purchase::KEY_PURCHASEDATA, &Purchase::purchaseData},
    {Purchase::KEY_SIGNATURE, &Purchase::signature},
    {Purchase::KEY_RECEIPT, &Purchase::receipt},
    {Purchase::KEY_ADID, &Purchase::adid},
    {Purchase::KEY_IDFV, &Purchase::idfv},
    {Purchase::KEY_STORE_COUNTRY, &Purchase::storeCountry},
    {Purchase::KEY_SDK_VER, &Purchase::sdkVersion},
    {Purchase::KEY_PLATFORM_ID, &Purchase::platformId},
    {Purchase::KEY_VQDEVICE_KEY, &Purchase::vqDeviceKey},
};

Purchase Purchase::FromDictionary(const Json& dic)
{
    using namespace DicExtension;
    Purchase purchase;
    if (const std::string id = GetText(dic, KEY_TRANACTIONID); !id.empty())
        purchase.transactionId = Utils::ToLong(id);
    for (const auto& [key, member] : PurchaseTexts)
        purchase.*member = GetString(dic, key);

    // Only the text counts: the JSON boolean reads as "True".
    purchase.isPlayBilling = GetText(dic, KEY_IS_PLAYBILLING) == "true";
    if (const std::string state = GetText(dic, KEY_PURCHASE_STATE); !state.empty())
        purchase.purchaseState = Utils::ToInt(state);
    purchase.originalJsonOnMarket = GetText(dic, KEY_ORIGINAL_JSON_ONMARKET);
    purchase.appSetId = GetText(dic, KEY_APP_SET_ID);
    return purchase;
}

static Json PurchaseObject(const Purchase& purchase)
{
    const std::string id = std::to_string(purchase.transactionId);
    Json object = {{Purchase::KEY_TRANACTIONID, id}, {Purchase::KEY_TID, id}};
    for (const auto& [key, member] : PurchaseTexts)
        object[key] = Utils::OrNull(purchase.*member);
    if (!purchase.originSubsKey.empty())
        object[Purchase::KEY_ORIGIN_SUBS_KEY] = purchase.originSubsKey;
    object[Purchase::KEY_IS_PLAYBILLING] = purchase.isPlayBilling;
    object[Purchase::KEY_APP_SET_ID] = purchase.appSetId;
    return object;
}

void Purchase::toJSONWriter(Json& array) const
{
    array.push_back(PurchaseObject(*this));
}

// --- Nothing calls these yet ---

Purchase Purchase::FromText(std::string_view json)
{
    Purchase purchase;
    try {
        const Json dic = Utils::ParseObject(json);
        const auto textOf = [&](const char* key) { return Utils::FindText(dic, key).value_or(""); };
        purchase.transactionId = Utils::ToLong(Utils::RequireText(dic, KEY_TRANACTIONID));
        purchase.storeType = Utils::RequireText(dic, KEY_STORE_TYPE);
        for (const auto& [key, member] : PurchaseTexts)
            purchase.*member = textOf(key);
        if (purchase.ipaddr->empty())
            purchase.ipaddr = "0.0.0.0";
        purchase.originSubsKey = textOf(KEY_ORIGIN_SUBS_KEY);
        purchase.isPlayBilling = textOf(KEY_IS_PLAYBILLING) == "true";
        if (const MaybeText state = Utils::FindText(dic, KEY_PURCHASE_STATE))
            purchase.purchaseState = Utils::ToInt(*state);
        purchase.originalJsonOnMarket = textOf(KEY_ORIGINAL_JSON_ONMARKET);
        purchase.appSetId = textOf(KEY_APP_SET_ID);
    } catch (const ReadError& error) {
        engine::Log::Info("A purchase could not be read: {}", error.what());
    }
    return purchase;
}

Purchase Purchase::FromValues(const std::array<MaybeText, 22>& values)
{
    Purchase purchase;
    auto value = values.begin();
    const auto next = [&] { return (value++)->value_or(""); };
    try {
        purchase.storeType = next();
        purchase.applicationId = next();
        if (const std::string id = next(); !id.empty())
            purchase.transactionId = Utils::ToLong(id);
        for (MaybeText* text :
             {&purchase.productId, &purchase.transactionIdOnMarket, &purchase.purchaseData, &purchase.receipt,
              &purchase.signature, &purchase.currencyCodeOnMarket, &purchase.amountMicrosOnMarket, &purchase.ipaddr})
            *text = next();

        // The promotion flag is not kept.
        ++value;
        for (MaybeText* text : {&purchase.adid, &purchase.idfv, &purchase.storeCountry, &purchase.platformId,
                                &purchase.vqDeviceKey, &purchase.sdkVersion})
            *text = next();
        purchase.isPlayBilling = next() == "true";
        if (const MaybeText& state = *value++)
            purchase.purchaseState = Utils::ToInt(*state);
        purchase.originalJsonOnMarket = next();
        purchase.appSetId = next();
    } catch (const ReadError& error) {
        engine::Log::Info("A purchase could not be read: {}", error.what());
    }
    return purchase;
}

std::string Purchase::toJSONString() const
{
    Json object = PurchaseObject(*this);
    object.erase(KEY_IDFV);
    object.erase(KEY_STORE_COUNTRY);
    return Utils::ToJson(object);
}
} // namespace VelquorS
