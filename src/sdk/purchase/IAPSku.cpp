#include "sdk/purchase/IAPSku.h"

#include "engine/base/Log.h"
#include "sdk/bridge/Json.h"
#include "sdk/bridge/Log.h"

namespace VelquorS {
// Every reader begins with these.
static constexpr std::pair<const char*, std::string SkuBase::*> SkuPriceTexts[] = {
    {SkuBase::PARAM_PRODUCT_ID, &SkuBase::itemId},
    {SkuBase::PARAM_MARKET_ID, &SkuBase::productId},
    {SkuBase::PARAM_AMOUNT, &SkuBase::amount},
    {SkuBase::PARAM_CURRENCY_CD, &SkuBase::currencyCd},
    {SkuBase::PARAM_CURRENCY_SMB, &SkuBase::currencySymbol},
    {SkuBase::PARAM_DISP_AMOUNT, &SkuBase::dispAmount},
    {SkuBase::PARAM_DISP_NAME, &SkuBase::dispName},
    {SkuBase::PARAM_DISP_NOTE, &SkuBase::dispNote},
};

static constexpr std::pair<const char*, std::string IAPSku::*> SkuAnswerTexts[] = {
    {IAPSku::PARAM_DSNT_RATE, &IAPSku::dsntRate},
    {IAPSku::PARAM_IMG_URL, &IAPSku::imgUrl},
    {IAPSku::PARAM_SOURCE, &IAPSku::source},
    {"SUBSCRIPTION_PERIOD", &IAPSku::subscriptionPeriod},
    {"FREE_TRIAL_PERIOD", &IAPSku::freeTrialPeriod},
    {"DISP_INTRODUCTORY_AMOUNT", &IAPSku::dispIntroductoryAmount},
    {"INTRODUCTORY_AMOUNT", &IAPSku::introductoryAmount},
    {"INTRO_DISCOUNT_RATE", &IAPSku::introductoryDsntRate},
    {"INTRO_CYCLES", &IAPSku::introductoryPriceCycles},
    {"INTRO_PERIOD", &IAPSku::introductoryPricePeriod},
    {"INTRO_TYPE", &IAPSku::introductoryType},
    {"SUBSCRIPTION_GROUP_ID", &IAPSku::subscriptionGroupId},
    {"SUBSCRIPTION_GROUP_NAME", &IAPSku::subscriptionGroupName},
    {"UPGRADE_TYPE", &IAPSku::subscriptionUpgradeOption},
    {"DOWNGRADE_TYPE", &IAPSku::subscriptionDowngradeOption},
    {"KIND_TYPE", &IAPSku::kindType},
};

static int32_t ReadSubscriptionLevel(const Json& dic)
{
    try {
        return DicExtension::GetInt(dic, "SUBSCRIPTION_GROUP_LEVEL");
    } catch (const ReadError&) {
        return 0;
    }
}

IAPSku IAPSku::FromDictionary(const Json& dic)
{
    IAPSku sku;
    for (const auto& [key, member] : SkuPriceTexts)
        sku.*member = DicExtension::GetText(dic, key);
    for (const auto& [key, member] : SkuAnswerTexts)
        sku.*member = DicExtension::GetText(dic, key);
    sku.subscriptionGroupLevel = ReadSubscriptionLevel(dic);
    return sku;
}

// --- Nothing calls these yet ---

IAPSkuCustom IAPSkuCustom::FromText(std::string_view json)
{
    using Utils::RequireText;
    IAPSkuCustom sku;
    try {
        const Json dic = Utils::ParseObject(json);
        for (const auto& [key, member] : SkuPriceTexts)
            sku.*member = RequireText(dic, key);
        sku.dispDeco = RequireText(dic, PARAM_DISP_DECO);
        sku.dispDesc = RequireText(dic, PARAM_DISP_DESC);
        sku.boldFlag = RequireText(dic, PARAM_BOLD_FLAG);
        sku.markCd = RequireText(dic, PARAM_MARK_CD);
        sku.dsntRate = RequireText(dic, PARAM_DSNT_RATE);
        sku.imgUrl = RequireText(dic, PARAM_IMG_URL);
        sku.itemType = RequireText(dic, PARAM_PRODUCT_TYPE_CD);
        sku.rewards = RequireText(dic, PARAM_REWARD_ITEM);
        sku.score = static_cast<float>(Utils::ToDouble(RequireText(dic, PARAM_SCORE)));
    } catch (const ReadError& error) {
        engine::Log::Info("A product could not be read: {}", error.what());
    }
    return sku;
}

IAPSku IAPSku::FromText(std::string_view json)
{
    using Utils::RequireText;
    IAPSku sku;
    try {
        const Json dic = Utils::ParseObject(json);
        for (const auto& [key, member] : SkuPriceTexts)
            sku.*member = RequireText(dic, key);
        sku.dsntRate = RequireText(dic, PARAM_DSNT_RATE);
        sku.imgUrl = RequireText(dic, PARAM_IMG_URL);
        sku.source = RequireText(dic, PARAM_SOURCE);
        sku.itemType = RequireText(dic, PARAM_PRODUCT_TYPE_CD);
        for (const Json& reward : Utils::RequireList(dic, PARAM_REWARD_ITEM)) {
            const std::string itemId = RequireText(reward, PARAM_REWARD_ITEM_ID);
            const std::string itemName = RequireText(reward, PARAM_REWARD_ITEM_NAME);
            sku.rewards.push_back({itemId, itemName});
        }
    } catch (const ReadError& error) {
        Log::Debug(fmt::format("A product could not be read: {}", error.what()));
    }
    return sku;
}

std::string SkuData::toJSONString() const
{
    Json query = {
        {IAPSku::PARAM_GAME_CD, gameCode},
        {IAPSku::PARAM_SKU_SOURCE, source},
        {IAPSku::PARAM_KIND_TYPE, kindType},
    };
    const std::pair<const char*, const std::string&> optionalTexts[] = {
        {IAPSku::PARAM_STORE_CD, storeType},   {IAPSku::PARAM_PLATFORM_ID, platformId},
        {IAPSku::PARAM_NATION_CD, nationCode}, {IAPSku::PARAM_LANG_CD, languageCode},
        {IAPSku::PARAM_WORLD_ID, worldId},
    };
    for (const auto& [key, text] : optionalTexts)
        if (!text.empty())
            query[key] = text;
    return Utils::ToJson(query);
}
} // namespace VelquorS
