#pragma once
#include "engine/scene/Routine.h"
#include "sdk/views/WebView.h"

#include <vector>

// Joins the game to the publisher's SDK: starts it, signs the player in and keeps the connected sign-in channels.
class VelquorSLogic {
public:
    // Sets the SDK's language and creates its session. Returns false when the session existed already, as it does
    // after a restart.
    static bool InitializeSDK();

    // Signs the player in. A failure or a time-out opens the network error popup, which offers another attempt where
    // that can help. `success` runs once; a restart drops it.
    static void ProcessSignIn(std::function<void()> success);

    // Makes one attempt, unless the sign-in has succeeded already.
    static void StartSignIn();

    // Copies what the signed-in session tells into the account, and selects the region.
    static void SetSDKInfo();
    static void SetRegion(std::string_view countryCode, std::string_view cityCode);

    // From now on, a reward that the SDK reports is verified with the server.
    static void SetRewardDelegate();

    // The channels that have signed in since ProcessSignIn.
    static const std::vector<int32_t>& ChannelCodeList();
    static void AddChannelCode(int32_t code);
    static void RemoveChannelCode(int32_t code);
    static bool IsConnectChannelCode(int32_t code);

    static bool IsConnectedChannel() { return !ChannelCodeList().empty(); }

    static void ResetFirstLogin();

    // Shows the server's message about the rewards that it has verified.
    static void RecvShopIAPRewardVerify(const std::string& message);

    static void Login() {}

    // Runs a routine on the SDK's receiver, where it survives scene loads. Stop it through the handle.
    static RoutineHandle StartRoutine(Routine routine);

    // These three reset the session: the stored identity can no longer be used.
    static void OnErrorEmailAccountLock();
    static void OnErrorResignedAccountLock();
    static void OnErrorPlayIdMoved();

    // These two offer another attempt.
    static void OnErrorVelquorSDKNotInService();
    static void OnErrorVelquorSignInFailed();

    static void OnErrorServerConfigLoadFailed();

    // Nothing calls these yet.

    static void ShowChannelConnectReward(VelquorS::Contents page, VelquorS::WebView::WebViewDelegate action);

    // Tells whether the sign-in has succeeded.
    static bool SessionCreated();

    // Returns false at the first call after a start or a restart, and true from then on.
    static bool IsFirstLoginPassed();

    // Offers another attempt.
    static void OnErrorVelquorSignInProgress();

    static bool IsValidCommonLog(std::string_view) { return true; }

private:
    static void OnCommonLogUpdate();
    static void SetVelquorSLog(const VelquorS::MaybeText& elements);
    static void OnChannelSignIn(const VelquorS::MaybeResult& result, int32_t channelCode);
    static void OnSignInWrapper(int32_t attempt, const VelquorS::MaybeResult& result);
    static void OnSignIn(const VelquorS::MaybeResult& result);
    static void OnSignInRefused(const VelquorS::Result& result);
    static Routine ReadCommonLogSoon();
    static Routine AwaitSignInTimeout();
};
