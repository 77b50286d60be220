#pragma once
#include "app/ui/Then.h"
#include "core/ids.h"
#include "core/ids/platform.h"
#include "sdk/bridge/Result.h"
#include "sdk/session/SessionRecords.h"

class UIPopup_OptionSetting;
class UIPopup_SignInChannelMenu_canvas;

namespace VelquorS {
struct EmailAuthResponse;
}

// Links the player's account with sign-in channels. Where a channel leads to another account, the player may switch to
// that one, which restarts the game.
class SNSManager {
public:
    using Channel = ids::SNSManager_Channel;
    using ChannelResult = std::function<void(int32_t channelCode, const VelquorS::Result&)>;

    // Returns 0 for the guest, and for a channel that the publisher doesn't offer.
    static int32_t GetChannelCode(Channel channel);

    static bool IsLinked(int32_t channelCode);

    // Tells whether any channel is linked.
    static bool IsConnectedAccount();

    // `closed` runs however the menu is closed, and at once when it can't be opened.
    static void OpenSignInChannelPopup(Then<> closed);

    // Handles the tap on a channel's entry: links the channel, or unlinks it when it is linked.
    static void OnClickSignIn(Channel channel);

    // Tells the player of a failure. `ended` doesn't run when the channel leads to another account.
    static void ConnectToChannel(int32_t channelCode, OTPMenuLocation location, ChannelResult ended);
    static void DisconnectFromChannel(int32_t channelCode, ChannelResult ended);

    static void EmailAuthRequest(std::function<void(const VelquorS::EmailAuthResponse&)> answered);
    static void GoogleSignInRequest(VelquorS::ResultDelegate answered);

    // Does nothing unless `channel` is the e-mail channel, and linked.
    static void OpenEmailSetting(Channel channel);

    // Abandons the link that met another account. Returns false, and never answers, when the SDK offered no way to.
    static bool SelectCancelOption(VelquorS::ResultDelegate answered = {});

    // Forgets the present account's settings, and starts again with the one that the SDK has switched to.
    static void RestartAsOtherAccount();

    // Both are null while the popup isn't loaded.
    static UIPopup_SignInChannelMenu_canvas* SignInPopup();
    static UIPopup_OptionSetting* OptionPopup();

    // Takes the option that the SDK offered, and tells the player how that went. OK runs `confirmed`.
    // Nothing calls this yet.
    static void SelectChannelConnect(std::function<void()> confirmed);

private:
    using Options = std::optional<std::vector<VelquorS::ChannelConnectOption>>;

    static void OnConnectAnswer(int32_t channelCode, OTPMenuLocation location, const VelquorS::Result& result,
                                const Options& options);
    static bool TakeOptions(int32_t channelCode, const Options& options);
    static void OnChannelConnected(int32_t channelCode, const VelquorS::Result& result);
    static void OnDisconnect(int32_t channelCode, const VelquorS::Result& result);
    static void ShowOtherAccount();
    static void OfferNewChannelId();

    static const bool s_resets;
    static inline std::optional<VelquorS::ChannelConnectOption> m_ChannelConnectOption;
    static inline std::optional<VelquorS::ChannelConnectOption> m_CancelOption;
    static inline OTPMenuLocation m_MenuLocation = OTPMenuLocation::Unknown;
    static inline ChannelResult m_onResultConnectChannel;
};
