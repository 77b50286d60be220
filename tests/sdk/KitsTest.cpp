#include "engine/services/JavaHost.h"
#include "engine/system/Application.h"
#include "phone/DesktopHost.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Kit.h"
#include "sdk/notifications/PushNotification.h"
#include "sdk/session/Session.h"
#include "sdk/views/ExternalViews.h"
#include "sdk/views/TermsOfService.h"
#include "servers/TestRules.h"

#include <gtest/gtest.h>

namespace {
using namespace VelquorS;

struct Kits : testing::Test {
    void SetUp() override { Session::CreateSession(); }

    static void Settle()
    {
        for (int frame = 0; frame < 3; ++frame)
            Application::Step();
    }

    static std::string LastText(size_t argument)
    {
        return java::As<std::string>(JavaHost::Calls().back().arguments.at(argument));
    }

    servers::TestRules rules;
    phone::DesktopHost host{{.cipherSecret = "secret", .rules = &rules}};
};

TEST_F(Kits, SignInReportsTheChannelFirstAndGivesACipher)
{
    Session& session = *Session::Instance();
    EXPECT_FALSE(Session::CreateSession());
    EXPECT_EQ(session.GetPlayerID(), "");
    std::vector<int32_t> heard;
    session.SetChannelSignInDelegate([&](const MaybeResult&, int32_t channel) { heard.push_back(channel); });
    session.SignIn([&](const MaybeResult& result) { heard.push_back(result.value().Code); });
    EXPECT_TRUE(heard.empty());
    Settle();
    EXPECT_EQ(heard, (std::vector{29, 0}));
    EXPECT_NE(session.GetPlayerID(), "");
    const Cipher cipher = session.GetCipherData(CipherType::AES_128_CBC).value();
    EXPECT_EQ(cipher.secretKey.size(), 32u);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("text")), "text");

    rules.On("host signIn").Code(Result::SERVICE);
    session.SignIn([&](const MaybeResult& result) { heard.push_back(result.value().Code); });
    Settle();
    EXPECT_EQ(heard.back(), Result::SERVICE);
}

TEST_F(Kits, ABrokenAnswerIsDroppedAndTheNextDelivered)
{
    int calls = 0;
    CallbackManager::AddHandler([&](const CallbackMessage&) { ++calls; });
    const std::string answers[] = {
        "", "[1]", R"({"handlerNum":"x"})", R"({"handlerNum":7})", std::string(100000, '['), R"({"handlerNum":"1"})"};
    for (const std::string& answer : answers)
        JavaHost::Answer("any", answer);
    Settle();
    EXPECT_EQ(calls, 1);
}

TEST_F(Kits, CredentialsAreMaskedAtAnyDepth)
{
    const CallbackMessage message(R"({"list":[{"receiptData":"r","id":1}],"gameToken":"t"})");
    EXPECT_EQ(message.ToLogText(), R"({"list":[{"receiptData":"***","id":1}],"gameToken":"***"})");
}

TEST_F(Kits, ArgumentsKeepTheirWireForm)
{
    using Allow = PushNotification::AllowType;
    PushNotification::SetAllowPushNotification({Allow::On, Allow::Off, Allow::Off}, {});
    EXPECT_EQ(LastText(0),
              R"({"Notice":1,"Game":2,"NightNotice":2,"toDictionary":{"Notice":1,"Game":2,"NightNotice":2}})");
    Ombrine::ExternalViews::VQSPromotionView(5);
    EXPECT_EQ(LastText(1), R"({"type":"location","param":"5"})");
    Ombrine::ExternalViews::VQSForumView();
    EXPECT_EQ(LastText(1), R"({"type":"official","param":null})");
}

TEST_F(Kits, AViewThatClosesTwiceIsHeardOnce)
{
    rules.On("host webView show").Twice();
    int closings = 0;
    Ombrine::ExternalViews::CommonWebView("http://127.0.0.1/", [&] { ++closings; });
    Settle();
    EXPECT_EQ(closings, 1);
}

// Without the Java side, the three steps that the start waits for still get an answer.
TEST(KitFallback, DoesNotBlockTheStart)
{
    Application::Machine().platform = "Linux";
    std::vector<int32_t> codes;
    const auto keepCode = [&](const MaybeResult& result) { codes.push_back(result.value().Code); };
    Session::CreateSession();
    TermsOfService::Show([&](auto, int32_t code, auto&&...) { codes.push_back(code); });
    Session::Instance()->SignIn(keepCode);
    PushNotification::RegisterForRemoteNotification(keepCode);
    EXPECT_TRUE(codes.empty());
    Kits::Settle();
    EXPECT_EQ(codes, (std::vector{TermsOfService::ResultCode::RESULT_TERMS_EMPTY, Result::NOT_SUPPORTED,
                                  Result::NOT_SUPPORTED}));
    EXPECT_FALSE(Session::Instance()->GetCipherData(CipherType::AES_128_CBC));
    EXPECT_TRUE(JavaHost::Calls().empty());
}

TEST_F(Kits, APermissionAnswerWithoutItsCodeGrantsNothing)
{
    rules.On("host requestNotificationPermission").Body(R"({"permissionResultCode":null})");
    std::vector<int32_t> codes;
    PushNotification::RequestNotificationPermission([&](int32_t code) { codes.push_back(code); });
    Settle();
    EXPECT_EQ(codes, std::vector{PushNotification::PERMISSION_RESULT_NONE});
}

TEST_F(Kits, TheTermsOpenOnlyOnAFreshInstall)
{
    using State = TermsOfService::UIViewState;
    std::vector<State> states;
    for (int start = 0; start < 2; ++start) {
        TermsOfService::Show([&](State state, auto&&...) { states.push_back(state); });
        Settle();
    }
    EXPECT_EQ(states, (std::vector{State::OPENED, State::CLOSED, State::CLOSED}));
}
} // namespace
