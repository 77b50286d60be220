#include "net/Controller_NetworkError.h"

#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"
#include "data/tables/texts/StringTable.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Canvas.h"
#include "net/NetworkManager.h"
#include "net/UIPopup_NetworkError_canvas.h"

namespace network_error {
using Tag = std::string_view;
using State = Controller_NetworkError::NetworkErrorState;

constexpr Tag NetworkErrorTitle = "BuildSystem.NetworkError.Title.Name";
constexpr Tag NoticeTitle = "BuildSystem.ClientCode.SystemWarning02.Name";

constexpr Tag MultiplayWaitingMessage = "BuildSystem.NetworkError.Text3.Name";
constexpr Tag DeviceNeworkErrorMessageWEB = "BuildSystem.NetworkError.Text5.Name";
constexpr Tag SequenceNumberErrorMessage = "BuildSystem.Maintenance.Text9.Name";
constexpr Tag WEBResponseFailMessage = "BuildSystem.NetworkError.Text6.Name";
constexpr Tag DeviceNeworkErrorMessageSocket = "BuildSystem.NetworkError.Text8.Name";
constexpr Tag AssetBundleDownloadFail = "BuildSystem.NetworkError.Text10.Name";
constexpr Tag IOErrorMessage = "BuildSystem.NetworkError.Text10.Name";
constexpr Tag TableDataErrorMessage = "BuildSystem.NetworkError.Text11.Name";
constexpr Tag VelquorSDKIsNotOnService = "BuildSystem.NetworkError.Text12.Name";
constexpr Tag RA1PlayerIdMoved = "BuildSystem.NetworkError.Text13.Name";
constexpr Tag VelquorSDKInProgress = "BuildSystem.NetworkError.Text14.Name";
constexpr Tag ChannelConnectEmailAccountLock = "BuildSystem.Sdk.EmailIDConnectErorr.Name";
constexpr Tag TermsOfServiceUserCanceled = "BuildSystem.ConfirmPolicy.Popup.Text1.Name";
constexpr Tag PCAuthFailed = "BuildSystem.PC.Login.Text9.Name";
constexpr Tag PCAuthNoUserData = "BuildSystem.PC.Login.Text13.Name";
constexpr Tag DiskSpaceLow = "BuildSystem.NoSpaceWarning.Popup.Text3.Name";
constexpr Tag TABLEUPDATE_ERRORMSGTAG = "BuildSystem.Sdk.NewDataGameResetText.Name";

constexpr Tag GameRestartButton = "BuildSystem.Common.Message.Button.Title.Name";
constexpr Tag RetryButton = "BuildSystem.Common.Message.Button.Retry.Name";
constexpr Tag OKButton = "BuildSystem.Common.Message.Button.Confirm.Name";
constexpr Tag DefaultOKButton = "BuildSystem.P_SystemMsgBox.Text.01.Name";
constexpr Tag DefaultCancelButton = "BuildSystem.P_SystemMsgBox.Text.02.Name";

// What the popup shows in one state. A button without a tag is hidden.
struct Look {
    State state;
    Tag text = {};
    Tag ok = {};
    Tag cancel = {};

    // The popup also tells of what isn't the network's fault.
    Tag title = NetworkErrorTitle;
};

constexpr Look Looks[] = {
    {State::MultiPlayWaiting, MultiplayWaitingMessage},
    {State::MultiPlayResponseFail, WEBResponseFailMessage, RetryButton, OKButton},
    {State::DeviceNetworkError_WEB, DeviceNeworkErrorMessageWEB, RetryButton, GameRestartButton},
    {State::DeviceNetworkError_Socket, DeviceNeworkErrorMessageSocket, GameRestartButton},
    {State::WEBResponseFail, WEBResponseFailMessage, RetryButton, GameRestartButton},
    {State::SequenceNumberError, SequenceNumberErrorMessage, GameRestartButton},
    {State::AssetbundleDownloadFail, AssetBundleDownloadFail, RetryButton, GameRestartButton},
    {State::AssetBundleLoadFail, AssetBundleDownloadFail, RetryButton, GameRestartButton},
    {State::TableDataError, TableDataErrorMessage, GameRestartButton},
    {State::AssetbundleInitializeFail, AssetBundleDownloadFail, GameRestartButton},
    {State::AssetbundleInitializeFail_SnapShot, AssetBundleDownloadFail, OKButton},
    {State::AssetbundleInitializeFail_Manifest, AssetBundleDownloadFail, OKButton},
    {State::IOError, IOErrorMessage, RetryButton, GameRestartButton, NoticeTitle},
    {State::VelquorSDKIsNotOnService, VelquorSDKIsNotOnService, RetryButton, GameRestartButton},
    {State::RA1PlayerIdMoved, RA1PlayerIdMoved, DefaultOKButton, DefaultCancelButton, NoticeTitle},
    {State::VelquorSDKInProgress, VelquorSDKInProgress, {}, {}, NoticeTitle},
    {State::VelquorSDKSignInFailed, VelquorSDKIsNotOnService, RetryButton, GameRestartButton},
    {State::LobbyServerNotConnected, WEBResponseFailMessage, OKButton},
    {State::TableDataUpdate, TABLEUPDATE_ERRORMSGTAG, GameRestartButton, {}, NoticeTitle},
    {State::ChannelConnectEmailAccountLock, ChannelConnectEmailAccountLock, GameRestartButton, {}, NoticeTitle},
    {State::TermsOfServiceError, {}, RetryButton, GameRestartButton, NoticeTitle},
    {State::PCAuthFailed, PCAuthFailed, OKButton, {}, NoticeTitle},
    {State::PCAuthNoUserData, PCAuthNoUserData, OKButton, {}, NoticeTitle},
};

static Look LookOf(State state)
{
    const Look* found = std::ranges::find(Looks, state, &Look::state);
    return found != std::end(Looks) ? *found : Look{state, {}, DefaultOKButton, DefaultCancelButton};
}

// What the popup will show when it has loaded and no system message covers it.
struct Opening {
    Controller_NetworkError::Opened fill;
    bool hasButtons = false;
};

// The popup and the latest request for it.
struct Current {
    Ref<UIPopup_NetworkError_canvas> standAlone;
    Controller_NetworkError::Action okCallback;
    Controller_NetworkError::Action cancelCallback;

    // Only the callback that fills the popup owns it. So it ends too when the popup is closed before anybody saw it.
    std::weak_ptr<Opening> opening;
};

static Current s_current;
static const bool s_resetsCurrent = OnReset([] { s_current = {}; });

static void OnLoaded(UIPopup_NetworkError_canvas* view, Opening& opening)
{
    s_current.opening.reset();
    const Controller_NetworkError::Opened fill = std::exchange(opening.fill, nullptr);
    if (view && fill)
        fill(view);
    else if (view)
        Controller_NetworkError::CloseForcely();
}

// Returns the object of the scene's outermost canvas, or null when the scene has no canvas.
static SceneObject* FindRootCanvas()
{
    const Ref<Canvas> canvas = World::Find<Canvas>(Which::All);
    return canvas ? canvas->Root()->object : nullptr;
}
} // namespace network_error

Controller_NetworkError::ErrorReason::ErrorReason(ServerType server, DetailReason detail, std::string_view message)
    : Server(server), Detail(detail), Message(message)
{
    const DateTime now = GameDefine::dtServerTimeNow();
    ServerTime = fmt::format("{}-{:02}-{:02} {:02}:{:02}:{:02}", now.Year(), now.Month(), now.Day(), now.Hour(),
                             now.Minute(), now.Second());
}

template <class T>
void Controller_NetworkError::InstantiateToObject(Ref<SceneObject> parent, std::string_view path,
                                                  std::function<void(T*)> end)
{
    AssetBundleManager::Instance()->ResourceLoadWithCallback<SceneObject>(path, [parent, end](SceneObject* original) {
        SceneObject* copy = original ? Instantiate(original, parent ? parent->transform : nullptr) : nullptr;
        end(copy ? copy->Get<T>() : Ref<T>());
    });
}

void Controller_NetworkError::ShowNetworkErrorMessage(NetworkErrorState state, const ErrorReason& reason, Action ok,
                                                      Action cancel, Opened opened)
{
    using network_error::s_current;
    s_current.okCallback = std::move(ok);
    s_current.cancelCallback = std::move(cancel);

    const std::string text = GetMsgByNetworkErrorState(state, GetAdditionalMessage(state, reason));
    const auto fill = [state, text, opened = std::move(opened)](UIPopup_NetworkError_canvas* view) {
        view->SetActive(true);
        view->SetTitle(network_error::LookOf(state).title);
        view->SetDescription(text);
        SetButton(*view, state);
        view->SetCallback(OnClickOK, OnClickCancel);
        if (opened)
            opened(view);
    };

    const bool hasManager = UIManager::IsInstantiated();
    if (!hasManager && s_current.standAlone)
        return fill(s_current.standAlone);
    if (UIPopup_NetworkError_canvas* view = GetUI()) {
        if (!view->HasButtons())
            fill(view);
        return;
    }

    const network_error::Opening wanted{fill, !network_error::LookOf(state).ok.empty()};
    if (const auto opening = s_current.opening.lock()) {
        if (!opening->fill || !opening->hasButtons)
            *opening = wanted;
        return;
    }
    const auto opening = std::make_shared<network_error::Opening>(wanted);
    s_current.opening = opening;
    if (hasManager)
        return UIManager::OpenPopupUIAsync(eUIType::P_NetworkError_canvas, [opening](UIBase* element) {
            network_error::OnLoaded(dynamic_cast<UIPopup_NetworkError_canvas*>(element), *opening);
        });
    const auto loaded = [opening](UIPopup_NetworkError_canvas* view) {
        if (network_error::s_current.standAlone && view)
            return Destroy(view->object);
        network_error::s_current.standAlone = view;
        network_error::OnLoaded(view, *opening);
    };
    InstantiateToObject<UIPopup_NetworkError_canvas>(network_error::FindRootCanvas(),
                                                     StringDefine::NetworkErrorPopupPath, loaded);
}

void Controller_NetworkError::OnErrorMultiPlayWaiting(std::string_view name)
{
    ShowNetworkErrorMessage(NetworkErrorState::MultiPlayWaiting, {ServerType::Socket, DetailReason::Waiting, name});
}

void Controller_NetworkError::OnErrorMultiPlayResponseFail(DetailReason detail, std::string_view name, Action ok,
                                                           Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::MultiPlayResponseFail, {ServerType::Socket, detail, name}, std::move(ok),
                            std::move(cancel));
}

void Controller_NetworkError::OnErrorDeviceNetworkError_WEB(std::string_view name, Action ok, Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::DeviceNetworkError_WEB,
                            {ServerType::Web, DetailReason::NetworkNoReachable, name}, std::move(ok),
                            std::move(cancel));
}

void Controller_NetworkError::OnErrorDeviceNetworkError_Socket(std::string_view name, Action ok)
{
    ShowNetworkErrorMessage(NetworkErrorState::DeviceNetworkError_Socket,
                            {ServerType::Socket, DetailReason::Disconnect, name}, std::move(ok));
}

void Controller_NetworkError::OnErrorWEBResponseFail(ServerType server, DetailReason detail, std::string_view name,
                                                     Action ok, Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::WEBResponseFail, {server, detail, name}, std::move(ok),
                            std::move(cancel));
}

void Controller_NetworkError::OnErrorAssetbundleInitializeFail(std::string_view error, Action ok)
{
    ShowNetworkErrorMessage(NetworkErrorState::AssetbundleInitializeFail,
                            {ServerType::CDN, DetailReason::DownloadFail, error}, std::move(ok));
}

void Controller_NetworkError::OnErrorAssetbundleInitializeFail_Manifest(std::string_view error, Action ok)
{
    ShowNetworkErrorMessage(NetworkErrorState::AssetbundleInitializeFail_Manifest,
                            {ServerType::CDN, DetailReason::DownloadFail, error}, std::move(ok));
}

void Controller_NetworkError::OnErrorAssetbundleDownloadFail(std::string_view error, Action ok, Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::AssetbundleDownloadFail,
                            {ServerType::CDN, DetailReason::DownloadFail, error}, std::move(ok), std::move(cancel));
}

void Controller_NetworkError::OnErrorAssetBundleLoadFail(std::string_view error, Action ok, Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::AssetBundleLoadFail,
                            {ServerType::CDN, DetailReason::DownloadFail, error}, std::move(ok), std::move(cancel));
}

void Controller_NetworkError::OnErrorIOError(std::string_view error, Action ok, Action cancel)
{
    ShowNetworkErrorMessage(NetworkErrorState::IOError, {ServerType::CDN, DetailReason::DownloadFail, error},
                            std::move(ok), std::move(cancel));
}

void Controller_NetworkError::OnSequenceNumberError()
{
    ShowNetworkErrorMessage(NetworkErrorState::SequenceNumberError,
                            {ServerType::Web, DetailReason::SequenceNumberError}, SceneManager::RestartGame);
}

void Controller_NetworkError::OnErrorTableDataError()
{
    ShowNetworkErrorMessage(NetworkErrorState::TableDataError, {ServerType::Web, DetailReason::TableDataChanged},
                            SceneManager::RestartGame, SceneManager::RestartGame);
}

void Controller_NetworkError::OnErrorTableDataUpdate()
{
    ShowNetworkErrorMessage(NetworkErrorState::TableDataUpdate, {ServerType::Web, DetailReason::TableDataChanged},
                            SceneManager::RestartGame, SceneManager::RestartGame);
}

void Controller_NetworkError::OnClickOK()
{
    // The action may show the next error, which replaces the stored one.
    const Action ok = network_error::s_current.okCallback;
    Close();
    if (ok)
        ok();
}

void Controller_NetworkError::OnClickCancel()
{
    const Action cancel = network_error::s_current.cancelCallback;
    NetworkManager::ClearRetryList();
    Close();
    if (cancel)
        cancel();
}

void Controller_NetworkError::Close()
{
    if (!NetworkManager::IsResponseWaiting())
        CloseForcely();
}

void Controller_NetworkError::CloseForcely()
{
    using network_error::s_current;
    SceneManager::ReflashedUI();

    // A popup without buttons must not open after the close that was meant for it: nobody could leave it.
    if (const auto opening = s_current.opening.lock(); opening && !opening->hasButtons)
        opening->fill = nullptr;
    if (s_current.standAlone)
        s_current.standAlone->SetActive(false);
    if (UIManager::IsInstantiated())
        UIManager::Instance->ClosePopupUI(GetUI());
}

void Controller_NetworkError::StayInFront()
{
    constexpr eUIType mayLieAbove[] = {eUIType::P_NetworkError_canvas, eUIType::P_SystemPopup, eUIType::P_TimeNotice};
    const Ref<UIPopup_NetworkError_canvas> view = GetUI();
    UIManager* ui = UIManager::Instance;
    if (!view || !view->HasButtons() || !ui || !ui->ContainsAtStack(eUIType::P_NetworkError_canvas) ||
        std::ranges::count(mayLieAbove, ui->GetCurrentStackedUI()) > 0)
        return;

    // Closing the popup first would end the countdown on its button.
    ui->OpenPopupUI(eUIType::P_NetworkError_canvas);
}

UIPopup_NetworkError_canvas* Controller_NetworkError::GetUI()
{
    const Ref<UIPopup_NetworkError_canvas> view =
        UIManager::IsInstantiated()
            ? UIManager::Instance->FindComponent<UIPopup_NetworkError_canvas>(eUIType::P_NetworkError_canvas)
            : network_error::s_current.standAlone;
    return view && view->isActive() ? view.Get() : nullptr;
}

bool Controller_NetworkError::IsOpenOrLoading()
{
    const bool isStacked =
        UIManager::IsInstantiated() && UIManager::Instance->ContainsAtStack(eUIType::P_NetworkError_canvas);
    const auto opening = network_error::s_current.opening.lock();
    return isStacked || GetUI() || (opening && opening->fill);
}

std::string Controller_NetworkError::GetAdditionalMessage(NetworkErrorState state, const ErrorReason& reason)
{
    if (state == NetworkErrorState::TermsOfServiceError && reason.Detail == DetailReason::UserCanceled)
        return TableData::StringTable::ByTag(network_error::TermsOfServiceUserCanceled);
    if (state == NetworkErrorState::AssetbundleDownloadFail && reason.Detail == DetailReason::Disk_Space_Low)
        return TableData::StringTable::ByTag(network_error::DiskSpaceLow);
    return {};
}

std::string Controller_NetworkError::GetMsgByNetworkErrorState(NetworkErrorState state, std::string_view additional)
{
    const std::string_view tag = network_error::LookOf(state).text;
    const bool isFormatted = state == NetworkErrorState::PCAuthFailed || state == NetworkErrorState::PCAuthNoUserData;
    std::string text;
    if (!tag.empty())
        text = isFormatted ? FormatTag(tag) : TableData::StringTable::ByTag(tag);
    if (!additional.empty())
        text.append("\n").append(additional);
    return text;
}

void Controller_NetworkError::SetButton(UIPopup_NetworkError_canvas& view, NetworkErrorState state)
{
    const network_error::Look look = network_error::LookOf(state);
    if (look.ok.empty())
        view.SetNoButton();
    else if (look.cancel.empty())
        view.SetOneButton(look.ok);
    else
        view.SetTwoButton(look.ok, look.cancel);
}

// --- Nothing calls these yet ---

void Controller_NetworkError::OnErrorAssetbundleInitializeFail_SnapShot(std::string_view error)
{
    ShowNetworkErrorMessage(NetworkErrorState::AssetbundleInitializeFail_SnapShot,
                            {ServerType::CDN, DetailReason::DownloadFail, error});
}

void Controller_NetworkError::Discard()
{
    if (const auto view = std::exchange(network_error::s_current.standAlone, {}))
        Destroy(view->object);
}
