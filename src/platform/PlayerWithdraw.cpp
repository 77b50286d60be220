#include "platform/PlayerWithdraw.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/Global.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "core/time/DateTimeExts.h"
#include "data/messages/PlayerMessages.h"
#include "data/messages/SessionMessages.h"
#include "engine/system/Application.h"
#include "net/NetworkManager.h"
#include "net/web/VyrHttpRequest.h"
#include "net/web/WebResults.h"
#include "net/web/calls/PlayerCalls.h"
#include "platform/UIPopup_AccountDelete.h"
#include "platform/UIPopup_AccountWithdrawInfo.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/notifications/LocalNotification.h"
#include "sdk/notifications/PushNotification.h"
#include "sdk/session/Session.h"

#include <nlohmann/json.hpp>

namespace withdrawal {
constexpr float NoticeSeconds = 3;

static std::optional<PlayerWithdrawWEBData> s_pending;
static const bool s_resets = OnReset([] { s_pending.reset(); });

static bool IsOffline()
{
    return Application::Machine().network == Reachability::None;
}

// Reads the same in every language. With the month first, half of the players would take it for the day.
static std::string DateText(int64_t serverTime)
{
    const DateTime time = DateTimeExts::ToDeviceTime(DateTimeExts::ToDateTime(serverTime));
    return Ombrine::Global::DateTime::ToString(time, "yyyy-MM-dd");
}

// OK runs `ok`. A message without a choice runs it however it is closed.
static void ShowMessage(std::string_view tag, SystemMsgType type, const UIManager::Action& ok)
{
    UIManager::Instance->ShowSystemMsg(FormatTag("BuildSystem.ClientCode.SystemWarning02.Name"), FormatTag(tag), type,
                                       ok, type == SystemMsgType::Type_OKONLY ? ok : nullptr);
}

// Returns false for a code that has no notice of its own.
static bool ShowKnownFailure(int32_t code)
{
    switch (code) {
    case VelquorS::Result::NETWORK_UNAVAILABLE:
        Notice("BuildSystem.NetworkError.Text5.Name", NoticeSeconds);
        return true;
    case VelquorS::Result::USER_CANCELED: Notice("System.Sdk.CancelNoticePopup.Text.Name", NoticeSeconds); return true;
    case VelquorS::Result::NOT_AUTHENTICATED:
        Notice("System.AccountCertification_ErrorNotice_Withdrawal.Name", NoticeSeconds);
        return true;
    default: return false;
    }
}

static void SwitchOffNotifications()
{
    constexpr auto Off = VelquorS::PushNotification::AllowType::Off;
    VelquorS::PushNotification::SetAllowPushNotification({Off, Off, Off}, [](const VelquorS::MaybeResult&) {});
    VelquorS::LocalNotification::CancelAllLocalNotifications();
    using enum SettingType;
    for (const SettingType option : {APRecoverPush, ControllerEnergyPush, ControllerLevelUpPush, ControllerMintingPush,
                                     GamePush, NoticePush, MysteryBoxOpenPush, NightPush, TeamMatchOpenPush})
        OptionManager::Instance()->SetValue(option, 0);
    OptionManager::Instance()->SendStorageData();
}

static Routine AwaitGateway(std::shared_ptr<VyrHttpRequest> request, VQApisCallback answered)
{
    co_await Until(request);
    if (answered)
        answered(VQApisResult::FromJson(request->Result()));
}
} // namespace withdrawal

void PlayerWithdraw::SetPlayerWithdrawData(const std::optional<PlayerWithdrawWEBData>& record)
{
    withdrawal::s_pending = record && record->createTime >= 0 ? record : std::nullopt;
}

bool PlayerWithdraw::OpenWithdrawInfoPopup()
{
    const std::optional<PlayerWithdrawWEBData>& pending = withdrawal::s_pending;
    if (!pending)
        return false;
    OpenPopup(
        &UIPopup_AccountWithdrawInfo::SetData,
        fmt::format("{}\n\n{}\n{}\n\n{}", FormatTag("BuildSystem.Sdk.SDK.Account.Text.31.Name"),
                    FormatTag("BuildSystem.Sdk.SDK.Account.Text.32.Name", withdrawal::DateText(pending->createTime)),
                    FormatTag("BuildSystem.Sdk.SDK.Account.Text.33.Name", withdrawal::DateText(pending->expireTime)),
                    FormatTag("BuildSystem.Sdk.SDK.Account.Text.34.Name")));
    return true;
}

void PlayerWithdraw::CancelWithdraw()
{
    const std::optional<PlayerWithdrawWEBData>& pending = withdrawal::s_pending;
    if (pending && !DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(pending->expireTime)))
        return Process(/*isRegister=*/false);
    withdrawal::ShowMessage("BuildSystem.AccountWithdrawal_ErrorNotice_TimeLimit.Name", SystemMsgType::Type_OkCancel,
                            SceneManager::ResetSessionAndRestartGame);
}

void PlayerWithdraw::AskNewGame()
{
    withdrawal::ShowMessage("BuildSystem.Sdk.SDK.Account.Text.35.Name", SystemMsgType::Type_OkCancel,
                            SceneManager::ResetSessionAndRestartGame);
}

void PlayerWithdraw::OnErrorAccountWithdraw()
{
    withdrawal::ShowMessage("BuildSystem.NetworkError.Text11.Name", SystemMsgType::Type_OKONLY,
                            SceneManager::ResetSessionAndRestartGame);
}

void PlayerWithdraw::OpenAccountDeletePopup()
{
    OpenPopup(ClassOf<UIPopup_AccountDelete>(), {});
}

void PlayerWithdraw::RequestPlayerWithdraw()
{
    constexpr int32_t Revoked = 200;
    RequestRevokeToken([](const VQApisResult& result) {
        if (result.errorCode == VelquorS::Result::NOT_SUPPORTED || result.errorCode == Revoked)
            Process(/*isRegister=*/true);
        else
            ErrorPopup(result);
    });
}

void PlayerWithdraw::Process(bool isRegister)
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    if (withdrawal::IsOffline() || !session)
        return Notice("BuildSystem.NetworkError.Text5.Name", withdrawal::NoticeSeconds);
    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(true, IndicatorCall::HttpRequest);
    NetworkManager::WEB<PlayerCalls>()->SendAccountDeleting(
        isRegister, session->GetGameToken(), session->GetPlayerID(),
        {NetworkManager::WEB<Component>(),
         [isRegister](const PlayerWithdrawResponse& reply) { RecvAccountDeleting(reply, isRegister); }});
}

void PlayerWithdraw::RecvAccountDeleting(const PlayerWithdrawResponse& reply, bool isRegister)
{
    // The server has no such request, so nothing is left to do.
    constexpr int32_t NotFound = 291902;

    if (UIManager::Instance)
        UIManager::Instance->ShowIndicator(false, IndicatorCall::HttpRequest);
    if (reply.ResultCode != 0 && reply.ResultCode != NotFound) {
        if (!withdrawal::ShowKnownFailure(reply.ResultCode))
            WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage);
        return;
    }
    if (isRegister)
        withdrawal::SwitchOffNotifications();
    withdrawal::ShowMessage(isRegister ? "System.Sdk.SDK.Account.Text.21.Name"
                                       : "BuildSystem.Sdk.SDK.Account.Text.41.Name",
                            SystemMsgType::Type_OKONLY, SceneManager::RestartGame);
}

void PlayerWithdraw::ErrorPopup(const VQApisResult& result)
{
    if (withdrawal::ShowKnownFailure(result.errorCode))
        return;
    UIManager::Instance->OpenSystemTimeNotice(core::FormatForPlayer("{0}\n[{1}]{2}", FormatTag("System.Sdk.ETC01.Name"),
                                                                    result.errorMessage, result.errorCause),
                                              withdrawal::NoticeSeconds);
}

void PlayerWithdraw::RequestRevokeToken(const VQApisCallback& answered)
{
    if (answered)
        answered({VelquorS::Result::NOT_SUPPORTED});
}

// --- Nothing calls these yet ---

void PlayerWithdraw::ProcessTokenRevoke(VQApisCallback answered)
{
    if (withdrawal::IsOffline()) {
        if (answered)
            answered({VelquorS::Result::NETWORK_UNAVAILABLE, "Network unavailable."});
        return;
    }
    const std::string& gateway =
        StringExts::EqualsIgnoreCase(GameDefine::zone, "dev") ? developmentGatewayUrl : liveGatewayUrl;
    const VelquorS::Session* session = VelquorS::Session::Instance();
    if (gateway.empty() || !session)
        return RequestRevokeToken(answered);

    const auto orNull = [](const std::optional<std::string>& text) { return text ? Json(*text) : Json(); };
    const Json body{{"playerId", session->GetPlayerID()},
                    {"gameToken", session->GetGameToken()},
                    {"code", orNull(AuthorizationCode())},
                    {"idToken", orNull(IdentityToken())}};
    const auto request = VyrHttpRequest::RequestCommon("POST", gateway + "/applegw/v1/auth/siwa/revoke",
                                                       {{"GameCode", VelquorS::Configuration::GetGameCode()}},
                                                       body.dump(), "application/json");
    NetworkManager::WEB<Component>()->StartRoutine(withdrawal::AwaitGateway(request, std::move(answered)));
}
