#include "startup/VelquorSLogic.h"

#include "app/scenes/SceneManager.h"
#include "app/services/DeeplinkManager.h"
#include "app/services/GameDefine.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "data/model/account/MyInfo.h"
#include "economy/purchase/VyrIAPManager.h"
#include "engine/base/Reset.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "net/web/GameSession.h"
#include "net/web/WebPipeline.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/PlayerCalls.h"
#include "platform/DeviceInfo.h"
#include "platform/JavaCalls.h"
#include "platform/RegionSelectorManager.h"
#include "platform/SingularSDK.h"
#include "platform/VQCrash.h"
#include "sdk/bridge/CallbackManager.h"
#include "sdk/bridge/Configuration.h"
#include "sdk/bridge/Log.h"
#include "sdk/kits/AppEvents.h"
#include "sdk/kits/CommonLog.h"
#include "sdk/notifications/PushNotification.h"
#include "sdk/session/Session.h"

#include <algorithm>

static std::function<void()> s_success;
static std::vector<int32_t> s_channelCodeList;
static bool s_firstTimeLoginPassed = false;
static bool s_velquorSessionCreated = false;

// The number of the open attempt. It moves on when the attempt ends, so that a late or repeated reply is ignored.
static int32_t s_signInCallback = 0;
static RoutineHandle s_signInCallbackTimeout;

static void EndSignInAttempt()
{
    ++s_signInCallback;
    std::exchange(s_signInCallbackTimeout, {}).Stop();
}

static const bool s_resetsSignIn = OnReset([] {
    EndSignInAttempt();
    s_success = {};
    s_channelCodeList.clear();
    VelquorSLogic::ResetFirstLogin();
});

static VelquorS::Language SdkLanguageOf(LanguageManager_eLanguage language)
{
    using Game = LanguageManager_eLanguage;
    using VelquorS::Language;
    switch (language) {
    case Game::ja: return Language::Japanese;
    case Game::ko: return Language::Korean;
    case Game::tc: return Language::TraditionalChinese;
    case Game::th: return Language::Thai;
    case Game::id: return Language::Indonesian;
    case Game::fr: return Language::French;
    case Game::de: return Language::German;
    case Game::es: return Language::Spanish;
    case Game::pt: return Language::Portuguese;
    case Game::ru: return Language::Russian;
    case Game::it: return Language::Italian;
    default: return Language::English;
    }
}

bool VelquorSLogic::InitializeSDK()
{
    VelquorS::Configuration::SetLanguage(SdkLanguageOf(LocalPrefsManager::GameLanguage()));

    // The login scene registers the device later, after the terms.
    if (!VelquorS::PushNotification::IsRegistered())
        VelquorS::PushNotification::DisableAutoRegister();
    if (!VelquorS::Session::CreateSession())
        return false;

    const std::string playerId = VelquorS::Session::Instance()->GetPlayerID();
    TryJava("The crash reporter did not start", [&] {
        VQCrash::Init(VelquorS::Configuration::GetGameCode());
        VQCrash::SetUserKey(playerId);
        VQCrash::LeaveBreadcrumb("appLoad");
    });
    VelquorS::CommonLog::SetCommonLogUpdateEventDelegate(OnCommonLogUpdate);
    StartRoutine(ReadCommonLogSoon());
    return true;
}

RoutineHandle VelquorSLogic::StartRoutine(Routine routine)
{
    VQSceneObject* receiver = VelquorS::Internal::CallbackManager::VelquorSceneObject();
    if (!receiver)
        throw std::logic_error("VelquorSceneObject is null");
    return receiver->StartRoutine(std::move(routine));
}

Routine VelquorSLogic::ReadCommonLogSoon()
{
    co_await Seconds(1);
    OnCommonLogUpdate();
}

void VelquorSLogic::OnCommonLogUpdate()
{
    VelquorS::CommonLog::GetElements(SetVelquorSLog);
}

void VelquorSLogic::SetVelquorSLog(const VelquorS::MaybeText& elements)
{
    MyInfo::VelquorS_CommonLog = elements.value_or("");
    if (!NetworkManager::HasWEB())
        return;
    if (MyInfo::IsInstantiated())
        NetworkManager::WEB<LogCalls>()->InternalResolveVelquorSLogQueue(MyInfo::Account()->Usn);
    if (GameSession::IsStartedSession() && NetworkManager::WEB<WebPipeline>()->ExistSessionID())
        NetworkManager::WEB<PlayerCalls>()->Send_CommonLogUpdate(MyInfo::VelquorS_CommonLog);
}

void VelquorSLogic::ProcessSignIn(std::function<void()> success)
{
    s_success = std::move(success);
    s_velquorSessionCreated = false;
    s_channelCodeList.clear();
    if (VelquorS::Session* session = VelquorS::Session::Instance())
        session->SetChannelSignInDelegate(OnChannelSignIn);
    StartSignIn();
}

void VelquorSLogic::OnChannelSignIn(const VelquorS::MaybeResult& result, int32_t channelCode)
{
    if (result && result->IsSuccess())
        AddChannelCode(channelCode);
}

void VelquorSLogic::StartSignIn()
{
    if (s_velquorSessionCreated)
        return;
    EndSignInAttempt();
    VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return OnErrorVelquorSignInFailed();
    const int32_t attempt = s_signInCallback;
    s_signInCallbackTimeout = StartRoutine(AwaitSignInTimeout());
    session->SignIn([attempt](const VelquorS::MaybeResult& result) { OnSignInWrapper(attempt, result); });
}

Routine VelquorSLogic::AwaitSignInTimeout()
{
    co_await Seconds(GameDefine::waitForSignIn);
    s_signInCallbackTimeout = {};
    EndSignInAttempt();
    OnErrorVelquorSignInFailed();
}

void VelquorSLogic::OnSignInWrapper(int32_t attempt, const VelquorS::MaybeResult& result)
{
    if (attempt != s_signInCallback)
        return;
    EndSignInAttempt();
    OnSignIn(result);
}

void VelquorSLogic::OnSignIn(const VelquorS::MaybeResult& result)
{
    if (!result || !result->IsSuccess()) {
        VelquorS::Log::Debug("SignIn Fail");
        return result ? OnSignInRefused(*result) : OnErrorVelquorSignInFailed();
    }
    VelquorS::Log::Debug("SignIn Success");
    s_velquorSessionCreated = true;
    SetSDKInfo();
    if (const auto success = std::exchange(s_success, {}))
        success();
    MyInfo::IAPManager()->VyrCreateIAP();
}

void VelquorSLogic::OnSignInRefused(const VelquorS::Result& result)
{
    using VelquorS::Result;
    switch (result.Code) {
    case Result::SERVICE:
    case Result::JSON_PARSING_FAIL:
        if (result.DetailCode == Result::CONNECT_CHANNEL_OPTION_RESIGNED_ACCOUNT)
            return OnErrorResignedAccountLock();
        if (result.DetailCode == Result::CONNECT_CHANNEL_OPTION_DEVICE_KEY_IS_LOCK)
            return OnErrorEmailAccountLock();
        return OnErrorVelquorSDKNotInService();
    case Result::CONNECT_CHANNEL_OPTION_DEVICE_KEY_IS_LOCK: return OnErrorEmailAccountLock();
    case Result::PLAYERID_MOVED: return OnErrorPlayIdMoved();
    default: return OnErrorVelquorSignInFailed();
    }
}

void VelquorSLogic::SetSDKInfo()
{
    constexpr int32_t AndroidOsCode = 1;
    const VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return;

    DBData::Acount& account = *MyInfo::Account();
    if (const std::string playerId = session->GetPlayerID(); playerId != account.PID) {
        account.SetPID(playerId);
        TryJava("The statistics did not take the player's id", [&] {
            SingularSDK::SetCustomUserId(playerId);
            DeviceInfo::SetFirebaseUserId(playerId);
        });
    }
    const std::string country = session->GetCountryCode();
    account.SetSDK(session->GetGameToken(), AndroidOsCode, country, session->GetRegion(),
                   std::string(NameOf(VelquorS::Configuration::GetLanguage())));
    VelquorS::AppEvents::SetDeepLinkDelegate(
        [](const VelquorS::MaybeText& uri) { DeeplinkManager::Instance()->DeepLinkDelegate(uri); });
    std::string city;
    TryJava("The device does not tell its city", [&] { city = DeviceInfo::GetCityCode(); });
    SetRegion(country, city);
}

void VelquorSLogic::SetRegion(std::string_view countryCode, std::string_view cityCode)
{
    const int32_t saved = RegionSelectorManager::SavedRegion();
    if (saved < 0)
        RegionSelectorManager::Instance()->RegionServerFirstSelect(countryCode, cityCode);
    else
        RegionSelectorManager::Instance()->RegionServerSelect(saved, countryCode, cityCode);
}

void VelquorSLogic::SetRewardDelegate()
{
    VelquorS::AppEvents::SetRewardDelegate(
        [] { MyInfo::IAPManager()->RequestVerifyRMWithMessage(RecvShopIAPRewardVerify); });
}

const std::vector<int32_t>& VelquorSLogic::ChannelCodeList()
{
    return s_channelCodeList;
}

void VelquorSLogic::AddChannelCode(int32_t code)
{
    if (!IsConnectChannelCode(code))
        s_channelCodeList.push_back(code);
}

void VelquorSLogic::RemoveChannelCode(int32_t code)
{
    std::erase(s_channelCodeList, code);
}

bool VelquorSLogic::IsConnectChannelCode(int32_t code)
{
    return std::ranges::count(s_channelCodeList, code) > 0;
}

void VelquorSLogic::ResetFirstLogin()
{
    s_firstTimeLoginPassed = false;
    s_velquorSessionCreated = false;
}

void VelquorSLogic::RecvShopIAPRewardVerify(const std::string& message)
{
    if (!message.empty() && UIManager::IsInstantiated())
        UIManager::Instance->ShowSystemMsg(StringDefine::SystemWarning02(), message, SystemMsgType::Type_OKONLY, {},
                                           {});
}

// OK runs `ok`, and Cancel restarts the game.
static void ShowSignInError(Controller_NetworkError::NetworkErrorState state,
                            Controller_NetworkError::DetailReason detail, Controller_NetworkError::Action ok)
{
    Controller_NetworkError::ShowNetworkErrorMessage(state, {Controller_NetworkError::ServerType::None, detail},
                                                     std::move(ok), SceneManager::RestartGame);
}

void VelquorSLogic::OnErrorEmailAccountLock()
{
    using Error = Controller_NetworkError;
    ShowSignInError(Error::NetworkErrorState::ChannelConnectEmailAccountLock, Error::DetailReason::None,
                    SceneManager::RestartGame);
    SceneManager::ResetSession();
}

void VelquorSLogic::OnErrorResignedAccountLock()
{
    SceneManager::ResetSessionAndRestartGame();
}

void VelquorSLogic::OnErrorPlayIdMoved()
{
    using Error = Controller_NetworkError;
    ShowSignInError(Error::NetworkErrorState::RA1PlayerIdMoved, Error::DetailReason::None, SceneManager::RestartGame);
    SceneManager::ResetSession();
}

void VelquorSLogic::OnErrorVelquorSDKNotInService()
{
    using Error = Controller_NetworkError;
    ShowSignInError(Error::NetworkErrorState::VelquorSDKIsNotOnService, Error::DetailReason::NetworkNoReachable,
                    StartSignIn);
}

void VelquorSLogic::OnErrorVelquorSignInFailed()
{
    using Error = Controller_NetworkError;
    ShowSignInError(Error::NetworkErrorState::VelquorSDKSignInFailed, Error::DetailReason::NetworkNoReachable,
                    StartSignIn);
}

void VelquorSLogic::OnErrorServerConfigLoadFailed()
{
    using Error = Controller_NetworkError;

    // Without a configuration there is no title to go back to.
    const auto offerOnlyRetry = [](UIPopup_NetworkError_canvas* popup) {
        popup->SetOneButton("BuildSystem.Common.Message.Button.Retry.Name");
    };
    Error::ShowNetworkErrorMessage(Error::NetworkErrorState::DeviceNetworkError_WEB,
                                   {Error::ServerType::None, Error::DetailReason::ServerConfigLoadFailed},
                                   SceneManager::RestartGame, {}, offerOnlyRetry);
}

// --- Nothing calls these yet ---

bool VelquorSLogic::SessionCreated()
{
    return s_velquorSessionCreated;
}

bool VelquorSLogic::IsFirstLoginPassed()
{
    return std::exchange(s_firstTimeLoginPassed, true);
}

void VelquorSLogic::ShowChannelConnectReward(VelquorS::Contents page, VelquorS::WebView::WebViewDelegate action)
{
    VelquorS::WebView::Contents(std::move(page)).Delegate(std::move(action)).Show();
}

void VelquorSLogic::OnErrorVelquorSignInProgress()
{
    using Error = Controller_NetworkError;
    ShowSignInError(Error::NetworkErrorState::VelquorSDKInProgress, Error::DetailReason::None, StartSignIn);
}
