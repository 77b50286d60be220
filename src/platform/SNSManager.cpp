#include "platform/SNSManager.h"

#include "app/popups/Notice.h"
#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "battle/ui/options/UIPopup_OptionSetting.h"
#include "core/ids/platform.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringFormatter.h"
#include "data/messages/SessionMessages.h"
#include "data/model/account/MyInfo.h"
#include "net/NetworkManager.h"
#include "net/web/WebResults.h"
#include "net/web/calls/LogCalls.h"
#include "net/web/calls/SessionCalls.h"
#include "platform/UIPopup_ConnectChannelInfo_canvas.h"
#include "platform/UIPopup_SignInChannelMenu_canvas.h"
#include "sdk/bridge/Log.h"
#include "sdk/session/Session.h"
#include "sdk/signin/EmailAuth.h"
#include "sdk/signin/GoogleSignIn.h"
#include "sdk/signin/SignInWithApple.h"
#include "startup/VelquorSLogic.h"

namespace channels {
using Channel = SNSManager::Channel;
using VelquorS::Result;

constexpr Channel Linkable[] = {Channel::Mail, Channel::GoogleSignIn, Channel::SigninWithApple};

static void ShowNotice(std::string_view tag)
{
    Notice(tag, 3);
}

// An answer without a result counts as a failure.
static Result ResultOf(const VelquorS::MaybeResult& answer)
{
    return answer.value_or(Result(Result::VELQUORS_DOMAIN, Result::UNKNOWN, "no result"));
}

static std::string_view ConnectFailureTag(int32_t code)
{
    switch (code) {
    case Result::NETWORK_UNAVAILABLE:
    case Result::TIMEOUT:
    case Result::IN_PROGRESS: return "BuildSystem.ClientCode.SystemWarning11.Name";
    case Result::USER_CANCELED: return "System.Sdk.CancelNoticePopup.Text.Name";
    case Result::NOT_AUTHENTICATED: return "System.Sdk.AuthenticationFailure.Text.Name";
    default: return "System.PopUpUi.SNSNetworkError.Name";
    }
}

static void LogEmailAnswer(const VelquorS::EmailAuthResponse& answer, std::string_view success,
                           std::string_view failure)
{
    if (answer.ResultCode == VelquorS::EmailAuth::SUCCESS)
        return VelquorS::Log::Debug(success);
    VelquorS::Log::Debug(failure);
    VelquorS::Log::Debug(fmt::format("ResultCode: {}, ResultMessage: {}", answer.ResultCode, answer.ResultMessage));
}

// Marks the channel's entry in whichever of the two popups is loaded.
static void ShowLinked(int32_t channelCode, bool isLinked)
{
    const auto channel = std::ranges::find(Linkable, channelCode, SNSManager::GetChannelCode);
    if (channel == std::end(Linkable))
        return;
    if (UIPopup_SignInChannelMenu_canvas* menu = SNSManager::SignInPopup())
        menu->SetConnectedState(*channel, isLinked);
    if (UIPopup_OptionSetting* options = SNSManager::OptionPopup())
        options->SetConnectedState(*channel, isLinked);
}

static void CloseMenuIfOnTop()
{
    if (UIManager::Instance->IsCurrentUI(eUIType::P_SignInChannelMenu_canvas))
        SNSManager::SignInPopup()->OnClickClose();
}

// Asks the web API which account a player id holds. Any error but a missing account abandons the link.
static void AskForAccount(std::string playerId, OTPMenuLocation location,
                          std::function<void(const api::SessionInfoResponse&)> found, std::function<void()> missing)
{
    constexpr int32_t EmptyUserData = 140301;
    constexpr int32_t PlayInfoNotFound = 1001;
    const auto answered = [found, missing](const api::SessionInfoResponse& reply) {
        if (reply.ResultCode == 0)
            return found(reply);
        if (reply.ResultCode == EmptyUserData || reply.ResultCode == PlayInfoNotFound)
            return missing();
        WebResults::HandleResponse(reply.ResultCode, reply.ResultMessage);
        SNSManager::SelectCancelOption();
    };
    NetworkManager::WEB<SessionCalls>()->Send_SessionInfo(std::move(playerId), location,
                                                          {NetworkManager::WEB<Component>(), answered});
}
} // namespace channels

const bool SNSManager::s_resets = OnReset([] {
    m_ChannelConnectOption.reset();
    m_CancelOption.reset();
    m_MenuLocation = OTPMenuLocation::Unknown;
    m_onResultConnectChannel = nullptr;
});

int32_t SNSManager::GetChannelCode(Channel channel)
{
    switch (channel) {
    case Channel::GoogleSignIn: return VelquorS::GoogleSignIn::CHANNEL_CODE;
    case Channel::Mail: return VelquorS::EmailAuth::CHANNEL_CODE;
    case Channel::SigninWithApple: return VelquorS::SignInWithApple::CHANNEL_CODE;
    default: return 0;
    }
}

bool SNSManager::IsLinked(int32_t channelCode)
{
    const VelquorS::Session* session = VelquorS::Session::Instance();
    return session && !session->GetChannelID(channelCode).empty();
}

bool SNSManager::IsConnectedAccount()
{
    return std::ranges::any_of(channels::Linkable, IsLinked, GetChannelCode);
}

UIPopup_SignInChannelMenu_canvas* SNSManager::SignInPopup()
{
    const Ref<UIManager> ui = UIManager::Instance;
    return ui ? ui->FindComponent<UIPopup_SignInChannelMenu_canvas>(eUIType::P_SignInChannelMenu_canvas).Get()
              : nullptr;
}

UIPopup_OptionSetting* SNSManager::OptionPopup()
{
    const Ref<UIManager> ui = UIManager::Instance;
    return ui ? ui->FindComponent<UIPopup_OptionSetting>(eUIType::P_OptionSetting_canvas).Get() : nullptr;
}

void SNSManager::OpenSignInChannelPopup(Then<> closed)
{
    const auto opened = [closed](UIPopup_SignInChannelMenu_canvas* menu) {
        if (menu)
            menu->SetCloseCallback(closed);
        else
            closed();
    };
    UIManager::OpenPopupUIAsync<UIPopup_SignInChannelMenu_canvas>(eUIType::P_SignInChannelMenu_canvas, opened);
}

// --- Linking and unlinking ---

void SNSManager::OnClickSignIn(Channel channel)
{
    if (channel == Channel::Guest) {
        LocalPrefsManager::SetNeedGuestConnect(false);
        return channels::CloseMenuIfOnTop();
    }
    const int32_t code = GetChannelCode(channel);
    if (IsLinked(code))
        return DisconnectFromChannel(code, OnDisconnect);

    const auto connect = [code] { ConnectToChannel(code, OTPMenuLocation::TitleMenu, OnChannelConnected); };
    if (channel == Channel::Mail) {
        EmailAuthRequest([connect](const VelquorS::EmailAuthResponse& answer) {
            if (answer.ResultCode == VelquorS::EmailAuth::SUCCESS)
                connect();
        });
    } else if (channel == Channel::GoogleSignIn) {
        GoogleSignInRequest([connect](const VelquorS::MaybeResult& answer) {
            if (channels::ResultOf(answer).IsSuccess())
                connect();
        });
    } else {
        connect();
    }
}

void SNSManager::EmailAuthRequest(std::function<void(const VelquorS::EmailAuthResponse&)> answered)
{
    const auto logged = [answered = std::move(answered)](const VelquorS::EmailAuthResponse& answer) {
        channels::LogEmailAnswer(answer, "Authenticate Success.", "Authenticate Fail.");
        answered(answer);
    };
    VelquorS::EmailAuth::Execute(
        VelquorS::EmailAuthRequest{.Action = VelquorS::EmailAuth::AUTHENTICATE, .Callback = logged});
}

void SNSManager::GoogleSignInRequest(VelquorS::ResultDelegate answered)
{
    VelquorS::GoogleSignIn::Authenticate(std::move(answered));
}

void SNSManager::OpenEmailSetting(Channel channel)
{
    if (channel != Channel::Mail || !IsLinked(GetChannelCode(channel)))
        return;
    const auto logged = [](const VelquorS::EmailAuthResponse& answer) {
        channels::LogEmailAnswer(answer, "AccountSetting close.", "AccountSetting Fail.");
    };
    VelquorS::EmailAuth::Execute(
        VelquorS::EmailAuthRequest{.Action = VelquorS::EmailAuth::ACCOUNT_SETTING, .Callback = logged});
}

void SNSManager::ConnectToChannel(int32_t channelCode, OTPMenuLocation location, ChannelResult ended)
{
    VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return;
    m_onResultConnectChannel = std::move(ended);
    session->ConnectToChannel(channelCode,
                              [channelCode, location](const VelquorS::MaybeResult& answer, const Options& options) {
                                  OnConnectAnswer(channelCode, location, channels::ResultOf(answer), options);
                              });
}

void SNSManager::OnConnectAnswer(int32_t channelCode, OTPMenuLocation location, const VelquorS::Result& result,
                                 const Options& options)
{
    const bool isUsed = result.Code == VelquorS::Result::CONNECT_CHANNEL_OPTION_USED_CHANNELID;
    const bool isNew = result.Code == VelquorS::Result::CONNECT_CHANNEL_OPTION_NEW_CHANNELID;
    if (isUsed || isNew) {
        m_MenuLocation = location;
        if (TakeOptions(channelCode, options))
            return isUsed ? ShowOtherAccount() : OfferNewChannelId();
        channels::ShowNotice("BuildSystem.Sdk.ETC01.Name");
        SelectCancelOption();
        return;
    }
    if (!result.IsSuccess())
        channels::ShowNotice(channels::ConnectFailureTag(result.Code));
    if (const ChannelResult ended = m_onResultConnectChannel)
        ended(channelCode, result);
}

// Returns whether one of the options leads on with this channel.
bool SNSManager::TakeOptions(int32_t channelCode, const Options& options)
{
    m_ChannelConnectOption.reset();
    m_CancelOption.reset();
    if (!options)
        return false;
    for (const VelquorS::ChannelConnectOption& option : *options) {
        const bool cancels = option.Type == VelquorS::ChannelConnectOptionType::Cancel;
        if (cancels && !m_CancelOption)
            m_CancelOption = option;
        if (!cancels && !m_ChannelConnectOption && option.ChannelCode == channelCode)
            m_ChannelConnectOption = option;
    }
    return m_ChannelConnectOption.has_value();
}

void SNSManager::OnChannelConnected(int32_t channelCode, const VelquorS::Result& result)
{
    channels::ShowLinked(channelCode, result.IsSuccess());

    // The menu may still be loaded long after the title. Closing it then would enter the game again.
    UIPopup_SignInChannelMenu_canvas* menu = SignInPopup();
    if (!result.IsSuccess() || !menu || !menu->isActive())
        return;
    NetworkManager::WEB<LogCalls>()->Send_VSL_ChannelConnect(std::to_string(channelCode));
    menu->OnClickClose();
}

void SNSManager::DisconnectFromChannel(int32_t channelCode, ChannelResult ended)
{
    VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return;
    session->DisconnectFromChannel(channelCode, [channelCode, ended](const VelquorS::MaybeResult& answer) {
        const VelquorS::Result result = channels::ResultOf(answer);
        if (result.IsSuccess())
            VelquorSLogic::RemoveChannelCode(channelCode);
        if (ended)
            ended(channelCode, result);
    });
}

void SNSManager::OnDisconnect(int32_t channelCode, const VelquorS::Result& result)
{
    if (result.IsSuccess())
        channels::ShowLinked(channelCode, false);
}

// --- A channel that leads to another account ---

void SNSManager::ShowOtherAccount()
{
    const auto askForOther = [option = *m_ChannelConnectOption] {
        const auto compare = [option](const api::SessionInfoResponse& reply) {
            OpenPopup(&UIPopup_ConnectChannelInfo_canvas::SetData, SessionCalls::Parse_SessionInfo(reply), option);
        };
        channels::AskForAccount(option.PlayerID, m_MenuLocation, compare, OfferNewChannelId);
    };
    const DBData::Acount* own = MyInfo::Account();
    if (own->PID.empty() || own->Nickname.empty())
        return askForOther();
    channels::AskForAccount(
        own->PID, m_MenuLocation, [askForOther](const api::SessionInfoResponse&) { askForOther(); }, OfferNewChannelId);
}

void SNSManager::OfferNewChannelId()
{
    const auto accept = [] {
        VelquorS::Session::Instance()->SelectChannelConnectOption(m_ChannelConnectOption,
                                                                  [](const VelquorS::MaybeResult& answer) {
                                                                      if (channels::ResultOf(answer).IsSuccess())
                                                                          RestartAsOtherAccount();
                                                                  });
    };
    const bool hasAccount = !MyInfo::Account()->Nickname.empty();
    UIManager::Instance->ShowSystemMsg(
        FormatTag("System.PopUpUi.FacebookChangeTitle.Name"),
        FormatTag(hasAccount ? "System.PopUpUi.FacebookChange.Name" : "System.PopUpUi.NewIDCreate.Name"),
        SystemMsgType::Type_CreateChannelConnection, accept, [] { SelectCancelOption(); });
}

void SNSManager::RestartAsOtherAccount()
{
    LocalPrefsManager::RemoveAll(/*keepAssetBundleData=*/true);
    SceneManager::RestartGame();
}

bool SNSManager::SelectCancelOption(VelquorS::ResultDelegate answered)
{
    VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session || !m_CancelOption)
        return false;
    session->SelectChannelConnectOption(m_CancelOption, [answered](const VelquorS::MaybeResult& answer) {
        if (answered)
            answered(answer);
    });
    return true;
}

// --- Nothing calls these yet ---

void SNSManager::SelectChannelConnect(std::function<void()> confirmed)
{
    VelquorS::Session* session = VelquorS::Session::Instance();
    if (!session)
        return;
    session->SelectChannelConnectOption(m_ChannelConnectOption, [confirmed](const VelquorS::MaybeResult& answer) {
        if (!channels::ResultOf(answer).IsSuccess())
            return channels::ShowNotice("System.Sdk.ETC01.Name");
        UIManager::Instance->ShowSystemMsg(FormatTag("System.P_SystemMsgBox.Text.03.Name"),
                                           FormatTag("System.Sdk.ChannelConnect05.Name"), SystemMsgType::Type_OKONLY,
                                           confirmed, nullptr);
    });
}
