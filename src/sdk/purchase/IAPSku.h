#pragma once
#include "core/ids.h"
#include "core/ids/sdk.h"

#include <string>
#include <vector>

#include <nlohmann/json_fwd.hpp>

namespace VelquorS {
using StoreType = ids::VelquorS_StoreType;

// What both product lists tell about a product.
struct SkuBase {
    static constexpr const char* PARAM_PRODUCT_ID = "PRODUCT_NO";
    static constexpr const char* PARAM_MARKET_ID = "STORE_PRODUCT_NO";
    static constexpr const char* PARAM_AMOUNT = "AMOUNT";
    static constexpr const char* PARAM_CURRENCY_CD = "CURRENCY_CD";
    static constexpr const char* PARAM_CURRENCY_SMB = "CURRENCY_SYMBOL";
    static constexpr const char* PARAM_DISP_AMOUNT = "DISP_AMOUNT";
    static constexpr const char* PARAM_DISP_NAME = "PRODUCT_NAME";
    static constexpr const char* PARAM_DISP_NOTE = "PRODUCT_NOTE";
    static constexpr const char* PARAM_IMG_URL = "IMG_URL";
    static constexpr const char* PARAM_DSNT_RATE = "DISCOUNT_RATE";
    static constexpr const char* PARAM_REWARD_ITEM = "REWARD_ITEM";
    static constexpr const char* PARAM_PRODUCT_TYPE_CD = "PRODUCT_TYPE_CD";

    std::string itemId;    // the game's product number
    std::string productId; // the store's
    std::string amount;
    std::string currencyCd;
    std::string currencySymbol;
    std::string dispAmount; // the price as it is shown
    std::string dispName;
    std::string dispNote;
    std::string dsntRate;
    std::string imgUrl;
    std::string source;
    std::string itemType;
};

// One product of the store's list.
struct IAPSku : SkuBase {
    static constexpr const char* PARAM_REWARD_ITEM_ID = "ITEMID";
    static constexpr const char* PARAM_REWARD_ITEM_NAME = "ITEMNAME";
    static constexpr const char* PARAM_SOURCE = "SOURCE";
    static constexpr const char* PARAM_GAME_CD = "gameCode";
    static constexpr const char* PARAM_PLATFORM_ID = "userKey";
    static constexpr const char* PARAM_STORE_CD = "storeCd";
    static constexpr const char* PARAM_KIND_TYPE = "kindType";
    static constexpr const char* PARAM_NATION_CD = "nationCd";
    static constexpr const char* PARAM_LANG_CD = "languageCd";
    static constexpr const char* PARAM_WORLD_ID = "worldId";
    static constexpr const char* PARAM_EXPIRE_HOUR = "expireHour";
    static constexpr const char* PARAM_SKU_SOURCE = "source";
    static constexpr const char* PARAM_USE_VERSION = "useVer";
    static constexpr const char* PARAM_GROUP_CD = "groupCode";
    static constexpr const char* KIND_TYPE_DEFAULT = "D";
    static constexpr const char* KIND_TYPE_VARNHOLT = "C";
    static constexpr const char* SKU_SOURCE_VELQUOR = "velquor";
    static constexpr const char* SKU_SOURCE_STORE = "store";

    struct Reward {
        std::string itemId;
        std::string itemName;
    };

    // Reads a product of the platform's answer, which has no rewards and no item type. Throws ReadError when it is no
    // object.
    static IAPSku FromDictionary(const nlohmann::ordered_json& dic);

    // Reads no subscription terms. A failure is logged, and the members that were read before it stay.
    // Nothing calls this yet.
    static IAPSku FromText(std::string_view json);

    std::vector<Reward> rewards;
    std::string subscriptionPeriod;
    std::string freeTrialPeriod;
    std::string dispIntroductoryAmount;
    std::string introductoryAmount;
    std::string introductoryDsntRate;
    std::string introductoryPriceCycles;
    std::string introductoryPricePeriod;
    std::string introductoryType;
    std::string subscriptionGroupId;
    std::string subscriptionGroupName;
    int32_t subscriptionGroupLevel = 0;
    std::string subscriptionUpgradeOption;
    std::string subscriptionDowngradeOption;
    std::string kindType;
};

// One product of the custom list.
// Only functions of IAP and IAPCallback that nothing calls yet use this.
struct IAPSkuCustom : SkuBase {
    static constexpr const char* PARAM_DISP_DECO = "PRODUCT_DECO";
    static constexpr const char* PARAM_DISP_DESC = "PRODUCT_DESC";
    static constexpr const char* PARAM_BOLD_FLAG = "BOLD_FLAG";
    static constexpr const char* PARAM_MARK_CD = "MARK_CD";
    static constexpr const char* PARAM_SCORE = "SCORE";

    // A failure is logged, and the members that were read before it stay.
    static IAPSkuCustom FromText(std::string_view json);

    std::string languageCd;
    std::string dispDeco;
    std::string dispDesc;
    std::string boldFlag;
    std::string markCd;
    std::string rewards;
    std::string productTypeCd;
    float score = 0;
};

// The query for the custom list.
// Only functions of IAP that nothing calls yet use this.
struct SkuData {
    std::string storeType;
    std::string gameCode;
    std::string platformId;
    std::string nationCode;
    std::string languageCode;
    std::string worldId;
    std::string kindType = IAPSku::KIND_TYPE_DEFAULT;
    std::string source = IAPSku::SKU_SOURCE_STORE;

    void setStoreType(StoreType type) { storeType = NameOf(type); }

    std::string toJSONString() const;
};
} // namespace VelquorS
