#include "app/settings/OptionManager.h"
#include "battle/ui/options/OptionSettingController.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "platform/PlayerWithdraw.h"
#include "platform/SNSManager.h"
#include "sdk/session/Session.h"
#include "startup/VelquorSLogic.h"
#include "tests/support/Journey.h"

namespace {
struct AccountLink : Journey {
    static constexpr int32_t Google = 29;
    static constexpr int32_t Apple = 26;

    void StartAsGuest()
    {
        StartAtTitle();
        SNSManager::OnClickSignIn(SNSManager::Channel::GoogleSignIn);
        WaitUntil("the unlinking", [] { return !VelquorSLogic::IsConnectedChannel(); });
        Tap("V_Title_canvas/m_btnPage");
        WaitFor(eUIType::P_SignInChannelMenu_canvas);
    }

    // The next link finds that the channel belongs to this player.
    void MeetPlayer(const std::string& playerId)
    {
        const Json options = {{{"type", 0}}, {{"type", 2}, {"playerId", playerId}, {"channelCode", Apple}}};
        const Json answer{{"result", {{"code", VelquorS::Result::CONNECT_CHANNEL_OPTION_USED_CHANNELID}}},
                          {"channelConnectOptionList", options}};
        backend.On("host connectToChannel").Body(answer.dump());
    }

    void AskForDeletion()
    {
        StartInLobby();
        PlayerWithdraw::OpenAccountDeletePopup();
        WaitFor(eUIType::P_AccountDeleting_canvas);
        Tap("P_AccountDeleting_canvas/m_button");
        EXPECT_TRUE(backend.Seen("web player/withdraw").empty()) << "the box is not ticked";
        Tap("P_AccountDeleting_canvas/m_toggle");
        Tap("P_AccountDeleting_canvas/m_button");
        WaitForText("Your account will be deleted.");
        EXPECT_FALSE(OptionManager::Instance()->GetBool(SettingType::GamePush));
        Tap("P_SystemPopup/m_objOkBtn");
        WaitFor(eUIType::P_AccountWithdrawInfo_canvas);
    }
};

TEST_F(AccountLink, AGuestIsAskedOnlyOnce)
{
    StartAsGuest();
    Back();
    EXPECT_TRUE(IsOpen(eUIType::P_SignInChannelMenu_canvas));
    WaitUntilClosed(eUIType::P_TimeNotice);
    Tap("Play as a guest");
    WaitFor(SceneType::Lobby);
    Relaunch();
    ReturnToLobby();
    EXPECT_FALSE(SNSManager::IsConnectedAccount());
}

TEST_F(AccountLink, AFailedLinkIsToldAndASoundOneEntersTheGame)
{
    StartAsGuest();
    backend.On("host connectToChannel").Code(VelquorS::Result::USER_CANCELED);
    Tap("Sign in with Google");
    WaitForText("Signing in was cancelled.");
    WaitUntilClosed(eUIType::P_TimeNotice);
    Tap("Sign in with Google");
    WaitFor(SceneType::Lobby);

    backend.On("host disconnectFromChannel").Code(VelquorS::Result::TIMEOUT);
    SNSManager::OnClickSignIn(SNSManager::Channel::GoogleSignIn);
    Frames(5);
    EXPECT_TRUE(VelquorSLogic::IsConnectChannelCode(Google)) << "a failed unlinking changes nothing";
}

TEST_F(AccountLink, TheOptionsUnlinkAChannelAndLinkItAgain)
{
    StartInLobby();
    OptionSettingController::OpenOptionPopup();
    Tap("P_OptionSetting_canvas/Profile");
    Tap("Google/m_objConnected/Link");
    WaitUntil("the unlinking", [] { return !SNSManager::IsConnectedAccount(); });
    Tap("Google/m_objNotConnected");
    WaitUntil("the link", [] { return PlaceOf("Google/m_objConnected/Link").has_value(); });
}

TEST_F(AccountLink, AChannelInUseLeadsToItsAccount)
{
    StartInLobby();
    const std::string first = MyInfo::Account()->PID;
    SceneManager::ResetSessionAndRestartGame();
    ReturnToLobby();
    ASSERT_EQ(MyInfo::Account()->AccountID, "P00002");

    Pass(120);
    MeetPlayer(first);
    SNSManager::OnClickSignIn(SNSManager::Channel::SigninWithApple);
    WaitFor(eUIType::P_ConnectChannelInfo_canvas);
    EXPECT_TRUE(Sees("2 min ago"));
    const Vec2 load = PlaceOf("Load linked account").value();
    Tap("Load linked account");
    WaitForText("Continue as Player1?");
    const Vec2 onBoth = (load + PlaceOf("P_SystemPopup/m_objOkBtn").value()) / 2;
    Tap("P_SystemPopup/m_objCancelBtn");
    TapAt(onBoth);
    Wait(0.7);
    TapAt(onBoth);
    Frames(5);
    ASSERT_TRUE(Sees("Continue as Player1?")) << "a slow double click must not give up the player's own account";
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00001");
}

TEST_F(AccountLink, AWithdrawalStopsTheSignInUntilItIsCancelled)
{
    AskForDeletion();
    Back();
    Tap("P_SystemPopup/m_objCancelBtn");
    Tap("New game");
    WaitForText("You can't return to this one.");
    Picture("NewGameQuestion");
    Tap("P_SystemPopup/m_objCancelBtn");
    Tap("Keep account");
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00001");
}

TEST_F(AccountLink, AWithdrawnAccountGivesWayToANewOne)
{
    AskForDeletion();
    backend.Advance(8 * 86'400);
    Relaunch();
    Tap("P_SystemPopup/m_objOkBtn");
    ReturnToLobby();
    EXPECT_EQ(MyInfo::Account()->AccountID, "P00002");
}
} // namespace
