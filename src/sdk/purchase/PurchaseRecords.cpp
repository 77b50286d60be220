#include "sdk/purchase/PurchaseRecords.h"

#include "core/text/StringExts.h"
#include "engine/base/Log.h"
#include "sdk/bridge/Json.h"
#include "sdk/purchase/IAP.h"

namespace VelquorS {
// --- Nothing calls these yet ---

static void LogUnreadableResponse(const ReadError& error)
{
    engine::Log::Info("A response about a purchase could not be read: {}", error.what());
}

static int32_t ReadVerdictCode(const Json& response)
{
    try {
        const std::string code = Utils::RequireText(response, "resCode");
        return code.empty() ? 0 : Utils::ToInt(code);
    } catch (const ReadError& error) {
        LogUnreadableResponse(error);
        return UnreadableResponse;
    }
}

static bool IsAcceptedByServer(int32_t result)
{
    return result == 0 || result == 2 || (result >= 800 && result <= 810);
}

ConsumeData::ConsumeData(bool isPurchase, std::string serverResponse)
    : isPurchase(isPurchase), serverResponse(std::move(serverResponse))
{
    try {
        parseResponse();
    } catch (const ReadError& error) {
        LogUnreadableResponse(error);
        result = UnreadableResponse;
    }
}

void ConsumeData::parseResponse()
{
    if (serverResponse.empty())
        return;
    const Json response = Utils::ParseObject(serverResponse);
    result = ReadVerdictCode(response);
    if (result != 0 && isPurchase)
        return;
    for (const Json& entry : Utils::RequireList(response, "results")) {
        const std::string id = Utils::RequireText(entry, "transactionId");
        const std::string verdict = Utils::RequireText(entry, "result");
        if (id.empty() || verdict.empty())
            continue;
        Purchase purchase;
        purchase.transactionId = Utils::ToLong(id);
        if (IsAcceptedByServer(Utils::ToInt(verdict)) || !isPurchase)
            mPurchases.push_back(std::move(purchase));
    }
}

std::string ConsumeData::toJSONString() const
{
    return Utils::ToJson({{"isPurchase", isPurchase}, {"serverResponse", serverResponse}});
}

static std::string ShortPlatformCode(std::string_view code)
{
    static constexpr std::pair<std::string_view, const char*> codes[] = {
        {"kakao", "KK"}, {"velquor", "VQ"}, {"facebook", "FB"}, {"band", "BA"}, {"afreeca", "AF"},
    };
    for (const auto& [name, shortCode] : codes)
        if (StringExts::EqualsIgnoreCase(code, name))
            return shortCode;
    return std::string(code);
}

PurchaseData::PurchaseData(std::string platformId, std::string_view platformCode, std::string serverResponse)
    : platformId(platformId), platformCode(ShortPlatformCode(platformCode)), accountSeq(platformId),
      serverResponse(std::move(serverResponse))
{
    try {
        parseResponse();
    } catch (const ReadError& error) {
        LogUnreadableResponse(error);
        result = UnreadableResponse;
    }
}

void PurchaseData::parseResponse()
{
    using namespace Utils;
    if (serverResponse.empty())
        return;
    const Json response = ParseObject(serverResponse);
    result = ToInt(RequireText(response, "resCode"));
    if (result != 0)
        return;
    transactionId = ToLong(RequireText(response, "transactionId"));
    applicationId = RequireText(response, "applicationId");
    amount = ToInt(FindText(response, "amount").value_or("0"));
    productId = FindText(response, "productId").value_or("");
    applicationKey = FindText(response, "applicationKey").value_or("");
    if (const Json* extra = Find(response, "Etc01")) {
        accessToken = FindText(*extra, "strMac").value_or(FindText(*extra, "token").value_or(""));
        amount = ToInt(RequireText(*extra, "amount"));
    }
    productTypeCd = FindText(response, "productTypeCd").value_or("");
}

MaybeText PurchaseData::toJSONString() const
{
    if (result != 0)
        return std::nullopt;
    return Utils::ToJson({
        {"applicationId", applicationId},
        {"productId", productId},
        {"accountSeq", accountSeq},
        {"userId", platformId},
        {"amount", amount},
        {"applicationKey", applicationKey},
        {"accessToken", accessToken},
        {"platformCode", platformCode},
        {"platformId", platformId},
        {"serverResponse", serverResponse},
        {"CountryCD", countryCode},
        {"urlInfo", urlInfo},
        {"productTypeCd", productTypeCd},
    });
}

PurchaseStartData::PurchaseStartData(std::string_view json)
{
    try {
        const Json dic = Utils::ParseObject(json);
        itemId = Utils::RequireText(dic, "itemId");
        reserved = Utils::FindText(dic, "reserved").value_or("");
    } catch (const ReadError& error) {
        LogUnreadableResponse(error);
    }
}

std::string PurchaseStartData::toJSONString() const
{
    return Utils::ToJson({{"itemId", itemId}, {"reserved", reserved}});
}

RemainData::RemainData(const std::vector<Purchase>& purchases)
{
    if (purchases.empty())
        return;
    applicationId = purchases.front().applicationId.value_or("");
    storeType = purchases.front().storeType.value_or("");
    if (storeType.empty())
        storeType = IAP::getStoreType();
    for (const Purchase& purchase : purchases)
        if (purchase.storeType == storeType)
            mPurchases.push_back(purchase);
}
} // namespace VelquorS
