#include "phone/DesktopHost.h"
#include "sdk/bridge/Kit.h"
#include "sdk/kits/AppEvents.h"
#include "sdk/kits/CommonLog.h"
#include "sdk/notifications/PushNotification.h"
#include "sdk/purchase/IAP.h"
#include "sdk/session/Session.h"
#include "sdk/signin/EmailAuth.h"
#include "sdk/views/TermsOfService.h"
#include "sdk/views/WebView.h"
#include "unused/sdk/Auth.h"
#include "unused/sdk/GameCenter.h"
#include "unused/sdk/Push.h"
#include "unused/sdk/TCPSession.h"
#include "unused/sdk/UIView.h"

#include <random>

#include <gtest/gtest.h>

namespace {
using namespace VelquorS;

// Holds what any of the kits reads.
constexpr const char* AnswerToEverything = R"({
    "result": {"domain": "d", "code": 0, "detailCode": 0, "message": "m"},
    "purchase": {"transactionId": "1", "storeType": "s", "purchaseState": "1", "isPlayBilling": "true"},
    "purchases": [{"transactionId": "2"}], "skuList": [{"PRODUCT_NO": "p", "SUBSCRIPTION_GROUP_LEVEL": 1}],
    "subscriptionStatusList": [{"a": [{"b": 1}]}], "channelCode": 29, "channelConnectOptionList": [{"type": 1}],
    "otpInfo": {"otp": "o", "otpAuthenticationHistoryList": [{"gameCode": "g"}]}, "restrictOTPInput": {"failCount": 1},
    "response": {"resultCode": 0, "resultData": {"a": 1}}, "linkedState": 1, "uri": "game://link/a?b=c",
    "player": {"PlayerID": "p", "ConnectedChannelsByAuthServer": {"29": "c"}}, "elements": "e",
    "AllowTypes": {"Notice": 1}, "worldAllowPushNotificationList": [{"notice": 1}], "appFriendProfileList": [{}],
    "state": 1, "agreementMap": {"a": true}, "webViewState": 1, "uiviewState": 0, "ResponseType": "onReconnect",
    "responseType": 3, "responseDictionary": {"status": 1, "cause": 2,
        "propertyList": [{"Key": "k", "PropertyType": 1, "ValueType": 2, "LongValue": 5000000000}]},
    "resCode": 0, "results": [{"transactionId": "1", "result": 0}], "transactionId": "1", "applicationId": "a",
    "storeType": "s", "Etc01": {"amount": 1}})";

// Replaces some values, at any depth, by values of other kinds.
void MutateValues(Json& value, std::mt19937& dice)
{
    static const Json strangers = Json::parse(R"([null, true, -1, 1e300, 99999999999, "", "x", [], [[]], [1], {}])");
    for (Json& member : value) {
        if (dice() % 10 == 0)
            member = strangers[dice() % strangers.size()];
        else if (member.is_structured())
            MutateValues(member, dice);
    }
}

void AskEveryOtherKit()
{
    const auto ignore = [](auto&&...) {};
    Session& session = *Session::Instance();
    session.SignIn(ignore);
    session.SetChannelSignInDelegate(ignore);
    session.ConnectToChannel(29, ignore);
    session.RequestOTPInfo("o", ignore);
    EmailAuth::Execute(EmailAuthRequest{.Callback = ignore});
    Auth::FetchLinkedStateWithCredential({}, ignore);
    GameCenterCallback::SetRequestFriendsCallback(ignore);
    AppEvents::SetDeepLinkDelegate(ignore);
    CommonLog::GetElements(ignore);
    PushNotification::GetAllowPushNotification(ignore);
    Push::GetWorldsAllowPushNotification(ignore);
    TermsOfService::Show(ignore);
    WebView::Contents(Contents::Coupon()).Delegate(ignore).Show();
    UIView::Show(1, ignore);
    TCPSession::TCPSessionExecuteDelegate::GetInstance().Received = ignore;
    TermsOfService::TermsOfServiceDelegate::GetInstance().Received = ignore;
}

// No answer may crash a kit, and the store's delegates hear every answer that reaches their handler.
TEST(HostileAnswers, MutatedAnswersAreSurvived)
{
    const char* seed = std::getenv("FUZZ_SEED");
    std::mt19937 dice(seed ? std::atoi(seed) : 1);
    phone::DesktopHost host;
    Session::CreateSession();
    AskEveryOtherKit();
    int32_t storeCalls = 0;
    const auto count = [&](auto&&...) { ++storeCalls; };
    IAP::purchase("", count);
    IAP::getRemainTransactions(count);
    IAP::skuList(count);
    IAP::skuListCustom({}, count);
    IAP::getSubscriptionStatus(count);

    // The handlers are taken now, because those of the views remove themselves.
    std::vector<CallbackManager::OnResponse> handlers;
    for (int32_t number = CallbackManager::GetetHandlerNum() - 1; number > 0; --number)
        handlers.push_back(CallbackManager::GetHandler(number));

    for (int32_t round = 0; round < 25; ++round) {
        Json answer = Json::parse(AnswerToEverything);
        MutateValues(answer, dice);
        std::string text = answer.dump();
        const CallbackMessage message(text);
        storeCalls = 0;
        for (const auto& handler : handlers) {
            try {
                handler(message);
            } catch (const ReadError&) {
                // The receiver drops such an answer. Any other exception fails the test.
            }
        }
        ASSERT_EQ(storeCalls, 5) << text;

        if (round % 2)
            text[dice() % text.size()] = static_cast<char>(dice());
        EXPECT_NO_THROW({
            ConsumeData(false, text);
            PurchaseData("p", "guest", text);
            Purchase::FromText(text);
            IAPSku::FromText(text);
            IAPResult::FromText(text);
            CallbackManager::VelquorSceneObject()->Callback(text.substr(0, dice() % text.size()));
        }) << text;
    }
}
} // namespace
