#include "app/services/DeeplinkManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/ids/settings.h"
#include "data/model/account/MyInfo.h"
#include "engine/services/JavaHost.h"
#include "net/Controller_NetworkError.h"
#include "phone/DesktopHost.h"
#include "platform/RegionSelectorManager.h"
#include "sdk/kits/VqsLog.h"
#include "sdk/session/Session.h"
#include "servers/Backend.h"
#include "startup/VelquorSLogic.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
struct SignIn : testing::Test {
    void SetUp() override
    {
        StartWithInterface();
        host = phone::StartDesktopHost(backend);
        ASSERT_TRUE(VelquorSLogic::InitializeSDK());
    }

    void Begin()
    {
        VelquorSLogic::ProcessSignIn([this] { ++successes; });
        Wait(0.5);
    }

    static void Wait(double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.05)
            Application::Step(0.05);
    }

    servers::Backend backend{{.built = &TestContent()}};
    std::unique_ptr<phone::DesktopHost> host;
    int successes = 0;
};

TEST_F(SignIn, FillsTheAccountOnceEvenWhenAnsweredTwice)
{
    LocalPrefsManager::SetGameLanguage(LanguageManager_eLanguage::ru);
    EXPECT_FALSE(VelquorSLogic::InitializeSDK());
    backend.On("host signIn").Twice();
    Begin();
    VelquorSLogic::StartSignIn();
    Wait(16);

    EXPECT_EQ(successes, 1);
    EXPECT_EQ(backend.Seen("host signIn").size(), 1u);
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
    EXPECT_EQ(VelquorSLogic::ChannelCodeList(), std::vector{29});
    const DBData::Acount& account = *MyInfo::Account();
    EXPECT_NE(account.PID, "");
    EXPECT_EQ(account.GameToken, VelquorS::Session::Instance()->GetGameToken());
    EXPECT_EQ(account.Country + " " + account.Region + " " + account.Language, "US GLOBAL Russian");
}

TEST_F(SignIn, SucceedsAlthoughTheStatisticsFail)
{
    for (const char* method : {"setFirebaseUserId", "getCityCode"})
        for (const char* kinds : {"", "s"})
            JavaHost::Method("android.app.Activity", method, kinds,
                             [](auto*, const auto&) -> java::Value { throw std::runtime_error("out of order"); });
    Begin();
    EXPECT_EQ(successes, 1);
}

TEST_F(SignIn, ALateReplyIsIgnoredAndOkTriesAgain)
{
    backend.On("host signIn").Hold();
    Begin();
    Wait(14);
    EXPECT_FALSE(Controller_NetworkError::IsOpenUI());
    Wait(1.5);
    ASSERT_TRUE(Controller_NetworkError::IsOpenUI());
    backend.Release();
    Wait(0.5);
    EXPECT_EQ(successes, 0);

    Controller_NetworkError::OnClickOK();
    Wait(0.5);
    EXPECT_EQ(successes, 1);
}

TEST_F(SignIn, OnlyAnAccountProblemResetsTheSession)
{
    struct Case {
        const char* what;
        const char* answer;
        bool resets;
    };

    const Case cases[] = {
        {"not in service", R"({"result":{"code":65538,"detailCode":0}})", false},
        {"any other failure", R"({"result":{"code":65540,"detailCode":1008}})", false},
        {"no result", R"({"result":null})", false},
        {"locked, by detail", R"({"result":{"code":196613,"detailCode":1008}})", true},
        {"locked, by code", R"({"result":{"code":1008}})", true},
        {"moved", R"({"result":{"code":-101104}})", true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        backend.On("host signIn").Body(c.answer);
        Begin();
        EXPECT_EQ(successes, 0);
        EXPECT_TRUE(Controller_NetworkError::IsOpenUI());
        EXPECT_EQ(VelquorS::Session::Instance()->GetPlayerID().empty(), c.resets);
        Controller_NetworkError::CloseForcely();
        Wait(0.5);
    }
}

TEST_F(SignIn, AResignedAccountIsForgottenAndTheRestartDropsTheSignIn)
{
    backend.On("host signIn").Body(R"({"result":{"code":65538,"detailCode":1009}})");
    Begin();
    for (int32_t frame = 0; frame < 600 && Ombrine::VqsLog::s_seq == 0; ++frame)
        Application::Step();
    EXPECT_EQ(Ombrine::VqsLog::s_seq, 1);
    EXPECT_EQ(VelquorS::Session::Instance()->GetPlayerID(), "");

    // The SDK's receiver survives the restart, so answers still arrive.
    VelquorSLogic::StartSignIn();
    Wait(0.2);
    EXPECT_TRUE(VelquorSLogic::SessionCreated());
    EXPECT_EQ(successes, 0);
}

TEST_F(SignIn, DeepLinksReachTheListenersOfTheirHost)
{
    using Query = DeeplinkManager::Query;
    Begin();
    Object* owner = RegionSelectorManager::Instance();
    std::vector<Query> heard;
    for (const char* name : {"exchangezrt", "ExchangeZRT"})
        DeeplinkManager::Instance()->RegistHostListener(name,
                                                        {owner, [&](const Query& query) { heard.push_back(query); }});
    for (const char* link : {"game://link/ExchangeZRT?a=1&b=%32%&a=3&c=1=2&flag#d=4", "game://exchangezrt", "game:", "",
                             "game://exchangezrt?id=ab%3D%3D&note=a%26id%3D7", "game://exchangezrt?id%3Dab%26note%3D1"})
        host->RaiseDeepLink(link);
    Wait(0.1);
    EXPECT_EQ(heard,
              (std::vector<Query>{
                  {{"a", "3"}, {"b", "2%"}}, {}, {{"id", "ab=="}, {"note", "a&id=7"}}, {{"id", "ab"}, {"note", "1"}}}));

    DeeplinkManager::Instance()->RemoveHost("exchangezrt", owner);
    host->RaiseDeepLink("game://exchangezrt");
    Wait(0.1);
    EXPECT_EQ(heard.size(), 4u);
}
} // namespace
