// The system's messages, and what the UI root shows while the player waits.
#include "app/loading/LoadingScreen.h"
#include "app/popups/Notice.h"
#include "app/popups/UIPopup_System.h"
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/scenes/LoadManager.h"
#include "app/scenes/SceneManager.h"
#include "app/ui/PictureHold.h"
#include "app/ui/UIManager.h"
#include "battle/ui/results/UIPage_InGameLoadingScreen.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/scene/EngineExts.h"
#include "core/text/StringDefine.h"

// --- Messages ---

void UIManager::ShowSystemMsg(std::string title, std::string text, SystemMsgType type, Action ok, Action cancel)
{
    UIPopup_System::Open(std::move(title), std::move(text), type, std::move(ok), std::move(cancel));
}

void UIManager::ShowSystemMsg(SystemMessage message)
{
    if (message.ok || message.type != SystemMsgType::Type_OKONLY || message.force)
        ShowSystemMsg(message.title, message.text, message.type, message.ok, message.cancel);
    else
        OpenSystemTimeNotice(message.text, message.duration);
}

void UIManager::ShowSystemMsg_CustomButton(std::string title, std::string text, std::string okText,
                                           std::string cancelText, SystemMsgType type, Action ok, Action cancel)
{
    UIPopup_System::Open(std::move(title), std::move(text), type, std::move(ok), std::move(cancel),
                         [okText, cancelText](UIPopup_System& popup) {
                             popup.SetOkText(okText);
                             popup.SetCancelText(cancelText);
                         });
}

void UIManager::CloseAndShowSystemMsg(SystemMessage message)
{
    if (IsOpenUI(eUIType::P_SystemPopup))
        CloseUI(eUIType::P_SystemPopup);
    ShowSystemMsg(std::move(message));
}

void UIManager::OpenSystemTimeNotice(std::string text, float duration, Action closed)
{
    UIPopup_TimeNotice::Open(std::move(text), duration, {this, std::move(closed)});
}

void UIManager::CloseSystemTimeNotice()
{
    if (IsOpenUI(eUIType::P_TimeNotice))
        CutShort(*FindComponent<UIPopup_TimeNotice>(eUIType::P_TimeNotice));
}

void UIManager::ErrorGoToLobby(std::string text)
{
    const auto leave = [] {
        Instance->BringToTop();
        SceneManager::ChangeCurrentScene(SceneType::Lobby);
    };
    ShowSystemMsg(StringDefine::SystemWarning02(), std::move(text), SystemMsgType::Type_OKONLY, leave, {});
}

void UIManager::ShowLockABBNotice()
{
    Notice("System.Corvane.Matching.TimeNotice.CanNotABB.01.Name");
}

// --- Waiting ---

void UIManager::ShowIndicator(bool show, IndicatorCall caller)
{
    if (m_loadingScreen)
        m_loadingScreen->ShowIndicator(show, caller);
}

bool UIManager::bShowLoadingIndicator() const
{
    return m_loadingScreen && m_loadingScreen->bShowLoadingIndicator();
}

void UIManager::ShowLoadingScreen(bool show, bool withPicture)
{
    if (m_loadingScreen)
        m_loadingScreen->ShowLoadingScreen(show, withPicture);
}

bool UIManager::bShowLoadingScreen() const
{
    return m_loadingScreen && m_loadingScreen->bShowLoadingScreen();
}

void UIManager::BeginTransition()
{
    PictureHold::Begin(PictureHold::ForChange);
    EngineExts::SafeSetActive(m_objBlackPanel, true);
    InTransitionTween = false;
}

void UIManager::EndTransition()
{
    PictureHold::AwaitOnlyPictures();
    EngineExts::SafeSetActive(m_objBlackPanel, false);
    InTransitionTween = false;
    if (m_loadingScreen)
        m_loadingScreen->EnableLoadingScreen(false);
}

void UIManager::PreLoadInGameLoadingScreenUI()
{
    LoadManager* loader = LoadManager::Instance();
    loader->loadingEndCallBack = [] {
        if (Instance)
            Instance->StartRoutine(Instance->AttachInGameLoadingScreen());
    };
    loader->AddLoadAsset(eUIType::V_InGameLoadingScreen_canvas);
    loader->AssetLoadStart();
}

Routine UIManager::AttachInGameLoadingScreen()
{
    co_await LoadUI(eUIType::V_InGameLoadingScreen_canvas);
    const auto page = FindComponent<UIPage_InGameLoadingScreen>(eUIType::V_InGameLoadingScreen_canvas);
    if (!page || !m_loadingScreen)
        co_return;
    RegisterAsPreloaded(page->object);
    m_loadingScreen->SetInGameLoadingScreenUI(page);
}

void UIManager::SetInGameLoadingScreenData(const std::string& title, const MatchUserData& left,
                                           const MatchUserData& right, bool isMySideLeft)
{
    if (m_loadingScreen)
        m_loadingScreen->SetInGameLoadingScreenData(title, left, right, isMySideLeft);
}

void UIManager::SetInGameLoadingScreenData(const std::string& title, const std::vector<const MatchUserData*>& left,
                                           const std::vector<const MatchUserData*>& right, bool isMySideLeft)
{
    if (m_loadingScreen)
        m_loadingScreen->SetInGameLoadingScreenData(title, left, right, isMySideLeft);
}

// --- Nothing calls these yet ---

bool UIManager::LoadDoneLoadingTexture() const
{
    return !m_loadingScreen || m_loadingScreen->LoadDoneLoadingTexture;
}

void UIManager::DelayedShowLoading()
{
    if (InTransition && m_loadingScreen)
        m_loadingScreen->EnableLoadingScreen(true);
}
