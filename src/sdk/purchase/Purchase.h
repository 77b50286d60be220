#pragma once
#include "sdk/bridge/Result.h"

#include <array>

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
// One purchase in the platform's store. It holds the receipt, so never write it to a log.
// A text that the platform left out is absent, and goes to the game server as null.
struct Purchase {
    static constexpr const char* KEY_TID = "tId";
    static constexpr const char* KEY_TRANACTIONID = "transactionId";
    static constexpr const char* KEY_STORE_TYPE = "storeType";
    static constexpr const char* KEY_APPID = "applicationId";
    static constexpr const char* KEY_PRODUCTID = "productId";
    static constexpr const char* KEY_TRANACTIONID_ONMARKET = "marketTID";
    static constexpr const char* KEY_CURRENCY_CODE_ONMARKET = "currencyCodeOnMarket";
    static constexpr const char* KEY_AMOUNT_MICROS_ONMARKET = "amountMicrosOnMarket";
    static constexpr const char* KEY_IP_ADDR = "ipaddr";
    static constexpr const char* KEY_PURCHASEDATA = "purchaseData";
    static constexpr const char* KEY_SIGNATURE = "signature";
    static constexpr const char* KEY_RECEIPT = "receiptData";
    static constexpr const char* KEY_ADID = "adid";
    static constexpr const char* KEY_IDFV = "idfv";
    static constexpr const char* KEY_STORE_COUNTRY = "storeCountry";
    static constexpr const char* KEY_SDK_VER = "sdkVer";
    static constexpr const char* KEY_PLATFORM_ID = "platformId";
    static constexpr const char* KEY_VQDEVICE_KEY = "vqDeviceKey";
    static constexpr const char* KEY_ORIGIN_SUBS_KEY = "originSubsKey";
    static constexpr const char* KEY_IS_PLAYBILLING = "isPlayBilling";
    static constexpr const char* KEY_PURCHASE_STATE = "purchaseState";
    static constexpr const char* KEY_ORIGINAL_JSON_ONMARKET = "originalJsonOnMarket";
    static constexpr const char* KEY_APP_SET_ID = "appSetId";

    // Reads a purchase of the platform's answer. Throws ReadError when it is no object or a number doesn't convert.
    static Purchase FromDictionary(const nlohmann::ordered_json& dic);

    // Appends the purchase to a JSON array, in the form that the game server verifies.
    void toJSONWriter(nlohmann::ordered_json& array) const;

    // Nothing calls these yet.

    // A failure is logged, and the members that were read before it stay.
    static Purchase FromText(std::string_view json);

    // The order is: storeType, applicationId, transactionId, productId, transactionIdOnMarket, purchaseData, receipt,
    // signature, currencyCodeOnMarket, amountMicrosOnMarket, ipaddr, promoFlag, adid, idfv, storeCountry, platformId,
    // vqDeviceKey, sdkVersion, isPlayBilling, purchaseState, originalJsonOnMarket, appSetId.
    // An absent value keeps its default. A number that doesn't convert is logged and ends the reading.
    static Purchase FromValues(const std::array<MaybeText, 22>& values);

    // The object that toJSONWriter appends, without the vendor's id and the store's country.
    std::string toJSONString() const;

    static std::string getPromoFlag() { return "N"; }

    int64_t transactionId = 0;
    MaybeText storeType = "";
    MaybeText applicationId = "";
    MaybeText productId = "";
    MaybeText transactionIdOnMarket = "";
    MaybeText currencyCodeOnMarket = "";
    MaybeText amountMicrosOnMarket = "";
    MaybeText ipaddr = "";
    MaybeText purchaseData = "";
    MaybeText receipt = "";
    MaybeText signature = "";
    MaybeText adid = "";
    MaybeText idfv = "";
    MaybeText storeCountry = "";
    MaybeText sdkVersion = "";
    MaybeText platformId = "";
    MaybeText vqDeviceKey = "";
    std::string originSubsKey;
    bool isPlayBilling = false;
    int32_t purchaseState = 1;
    std::string originalJsonOnMarket;
    std::string appSetId;
};
} // namespace VelquorS
