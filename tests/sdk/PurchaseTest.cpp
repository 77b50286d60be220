#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "phone/DesktopHost.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Kit.h"
#include "sdk/purchase/IAP.h"
#include "sdk/session/Session.h"
#include "sdk/signin/EmailAuth.h"
#include "servers/TestRules.h"
#include "unused/sdk/Auth.h"

#include <gtest/gtest.h>

namespace {
using namespace VelquorS;

struct Purchases : testing::Test {
    static constexpr const char* Order = R"({"resCode":0,"transactionId":"1001","productId":"dev.pack1"})";

    static void Settle()
    {
        for (int frame = 0; frame < 3; ++frame)
            Application::Step();
    }

    static std::vector<int64_t> IdsOf(const std::vector<Purchase>& purchases)
    {
        std::vector<int64_t> numbers;
        for (const Purchase& purchase : purchases)
            numbers.push_back(purchase.transactionId);
        return numbers;
    }

    static std::vector<int64_t> OpenPurchases()
    {
        IAP::PurchaseList open;
        IAP::getRemainTransactions([&](const IAPResult&, const IAP::PurchaseList& list) { open = list; });
        Settle();
        return IdsOf(open.value_or(std::vector<Purchase>()));
    }

    servers::TestRules rules;
    phone::DesktopHostOptions options{.file = "purchases.json", .storeProducts = {{"dev.pack1", 99}}, .rules = &rules};
    std::optional<phone::DesktopHost> host{options};
};

TEST_F(Purchases, APurchaseStaysOpenAcrossARestartUntilItIsConsumed)
{
    IAP::SkuList products;
    IAP::skuList([&](const IAPResult&, const IAP::SkuList& list) { products = list; });
    IAP::purchase(Order, [](auto&&...) {});
    Settle();
    EXPECT_EQ(products.value().at(0).itemId + " " + products->at(0).dispAmount, "dev.pack1 $0.99");

    host.emplace(options);
    EXPECT_EQ(OpenPurchases(), std::vector<int64_t>{1001});
    IAP::consumeItems(ConsumeData(false, R"({"resCode":0,"results":[{"transactionId":"1001","result":0}]})"),
                      [](const IAPResult& result) { EXPECT_TRUE(result.isSuccess()); });
    EXPECT_TRUE(OpenPurchases().empty());
}

TEST_F(Purchases, ADamagedFileIsNotReplacedByAFreshOne)
{
    const std::string file = Application::DataFolder() + "/" + options.file;
    const std::string damaged = R"({"playerId": "12345")";
    ASSERT_EQ(Files::Write(file, damaged), FileError::None);
    EXPECT_THROW(host.emplace(options), std::runtime_error);
    std::string kept;
    Files::Read(file, kept);
    EXPECT_EQ(kept, damaged);
    Files::Delete(file);
}

TEST_F(Purchases, TheDelegateHearsOfAnUnreadableAnswer)
{
    struct Case {
        const char* what;
        const char* answer;
        int32_t response;
        bool hasPurchase;
    };

    const Case cases[] = {
        {"refused by the store", R"({"result":{"code":3},"purchase":null})", 3, false},
        {"no result", R"({"result":null,"purchase":null})", 6, false},
        {"a result without a code", R"({"result":{"code":null},"purchase":null})", 6, false},
        {"a result of another kind", R"({"result":7,"purchase":null})", 6, false},
        {"an id that is no number", R"({"purchase":{"transactionId":"x"}})", 6, false},
        {"a purchase of another kind", R"({"purchase":[1]})", 6, false},
        {"a text is missing", R"({"purchase":{"ipaddr":null}})", 0, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        rules.On("host purchase").Body(c.answer);
        std::vector<std::pair<int32_t, bool>> heard;
        IAP::purchase(Order, [&](const IAPResult& result, const std::optional<Purchase>& purchase) {
            heard.emplace_back(result.response, purchase.has_value());
        });
        Settle();
        EXPECT_EQ(heard, (std::vector{std::pair(c.response, c.hasPurchase)}));
    }

    rules.On("host getRemainTransactions")
        .Body(R"({"purchases":[{"transactionId":1},{"transactionId":"x"},5,{"transactionId":"3"}]})");
    EXPECT_EQ(OpenPurchases(), (std::vector<int64_t>{1, 3}));
}

TEST_F(Purchases, TheServerGetsItsWireForm)
{
    const Purchase purchase = Purchase::FromDictionary(
        {{"transactionId", 7}, {"storeType", "s"}, {"receiptData", "r\xff"}, {"isPlayBilling", true}});
    Json array = Json::array();
    purchase.toJSONWriter(array);
    EXPECT_EQ(Utils::ToJson(array),
              R"([{"transactionId":"7","tId":"7","storeType":"s","applicationId":null,"productId":null,)"
              R"("marketTID":null,"currencyCodeOnMarket":null,"amountMicrosOnMarket":null,"ipaddr":null,)"
              R"("purchaseData":null,"signature":null,"receiptData":"r�","adid":null,"idfv":null,"storeCountry":null,)"
              R"("sdkVer":null,"platformId":null,"vqDeviceKey":null,"isPlayBilling":false,"appSetId":""}])");

    const std::string text =
        Purchase::FromText(R"({"transactionId":"0","storeType":"","originSubsKey":"k","isPlayBilling":"true"})")
            .toJSONString();
    EXPECT_NE(text.find(R"("ipaddr":"0.0.0.0")"), text.npos);
    EXPECT_NE(text.find(R"("adid":"","sdkVer")"), text.npos);
    EXPECT_NE(text.find(R"("vqDeviceKey":"","originSubsKey":"k","isPlayBilling":true)"), text.npos);
    EXPECT_EQ((SkuData{"", "dev", "p"}.toJSONString()),
              R"({"gameCode":"dev","source":"store","kindType":"D","userKey":"p"})");
}

TEST_F(Purchases, TheVerdictSelectsWhatIsConsumed)
{
    struct Case {
        const char* what;
        bool isPurchase;
        std::string response;
        int32_t result;
        std::vector<int64_t> selected;
    };

    const std::string results = R"("results":[{"transactionId":1,"result":0},{"transactionId":2,"result":1},
        {"transactionId":3,"result":2},{"transactionId":4,"result":805},{"transactionId":5,"result":811}]})";
    const Case cases[] = {
        {"a new purchase", true, R"({"resCode":0,)" + results, 0, {1, 3, 4}},
        {"a recovery", false, R"({"resCode":0,)" + results, 0, {1, 2, 3, 4, 5}},
        {"a refused purchase", true, R"({"resCode":5,)" + results, 5, {}},
        {"a refused recovery", false, R"({"resCode":5,)" + results, 5, {1, 2, 3, 4, 5}},
        {"no response", false, "", -1, {}},
        {"no JSON", false, "x", -999, {}},
        {"a broken entry", true, R"({"resCode":"","results":[{"transactionId":1,"result":0},{}]})", -999, {1}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const ConsumeData data(c.isPurchase, c.response);
        EXPECT_EQ(data.result, c.result);
        EXPECT_EQ(IdsOf(data.mPurchases), c.selected);
    }
}

TEST_F(Purchases, SubscriptionsLoseTheirEmptyParts)
{
    rules.On("host getSubscriptionStatus")
        .Body(R"({"subscriptionStatusList":[{"a":[],"b":{},"c":null,"d":[{},{"e":1},null],"f":""},{}]})");
    std::string heard;
    IAP::getSubscriptionStatus([&](const IAPResult&, const Json& list) { heard = list.dump(); });
    Settle();
    EXPECT_EQ(heard, R"([{"b":null,"d":[{"e":1}],"f":""},null])");
}

TEST_F(Purchases, NoCredentialReachesTheLog)
{
    std::string log;
    const auto listening = engine::Log::written.Subscribe([&](LogLevel, const std::string& line) { log += line; });
    Configuration::SetUseLog(true);
    Session::CreateSession();
    Session& session = *Session::Instance();
    session.SignIn([](const MaybeResult&) {});
    const Cipher cipher = session.GetCipherData(CipherType::AES_128_CBC).value();
    std::vector<std::string> secrets = {Auth::GetCurrentPlayer().GameToken, cipher.secretKey, cipher.aesInitialVector};
    rules.On("host fetchLinkedStateWithCredential").Body(Json({{"player", {{"GameToken", secrets[0]}}}}).dump());
    Auth::FetchLinkedStateWithCredential({}, [](auto&&...) {});
    IAP::purchase(Order, [&](const IAPResult&, const std::optional<Purchase>& purchase) {
        secrets.push_back(purchase.value().receipt.value());
        secrets.push_back(purchase->signature.value());
        secrets.push_back(purchase->vqDeviceKey.value());
    });
    const auto keepToken = [&](const EmailAuthResponse& response) {
        secrets.push_back(response.ResultData.at("accessToken"));
    };
    EmailAuth::Execute(EmailAuthRequest{.Action = EmailAuth::AUTHENTICATE, .Callback = keepToken});
    OpenPurchases();

    EXPECT_NE(log.find("[IAPCallback] PurchaseCallback: "), log.npos);
    EXPECT_EQ(secrets.size(), 7u);
    for (const std::string& secret : secrets)
        EXPECT_EQ(log.find(secret), log.npos);
}
} // namespace
