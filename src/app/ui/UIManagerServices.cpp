// What the UI manager carries for others: the top menu, the operator's notices and the queue of appearances.
#include "app/popups/UIPopup_TimeNotice.h"
#include "app/scenes/SceneManager.h"
#include "app/scenes/TimedScreens.h"
#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "core/scene/ToolsProgram.h"
#include "core/time/DateTimeExts.h"
#include "lobby/frame/TopMenu.h"
#include "lobby/frame/UIUnit_TopMenu.h"
#include "lobby/notices/ServerNotice.h"

void UIManager::InitializeTopMenu()
{
    const Ref<UIUnit_TopMenu> unit = FindComponent<UIUnit_TopMenu>(eUIType::V_TopMenu_canvas);
    if (!unit)
        return;
    m_topMenuController = std::make_unique<TopMenu>(unit);
    RegisterAsPreloaded(unit->object);
}

// The menu's element is unloaded during a battle, and its controller then has nothing to drive.
TopMenu* UIManager::LoadedTopMenu() const
{
    return m_topMenuController && m_topMenuController->m_topMenu ? m_topMenuController.get() : nullptr;
}

void UIManager::SetTopmenuContentsName(const std::string& name)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->SetContentsName(name);
}

void UIManager::EnableTopmenuBackButton(bool enable)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->EnableBackButton(enable);
}

void UIManager::SetTopmenuHelpIndex(int32_t index)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->SetHelpIndex(index);
}

void UIManager::EnableTopMenu(bool enable)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->EnableTopMenu(enable);
}

void UIManager::SetTopMenuCurrencyInfo()
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->SetCurrencyInfo();
}

void UIManager::HideToggle()
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->Toggle();
}

void UIManager::EnableTopHideBtn(bool enable)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->EnableHideBtn(enable);
}

void UIManager::ToggleQuickMenu(bool show)
{
    if (TopMenu* menu = LoadedTopMenu())
        menu->ToggleQuickMenu(show);
}

bool UIManager::IsShowQuickMenu() const
{
    const TopMenu* menu = LoadedTopMenu();
    return menu && menu->IsShowQuickMenu();
}

void UIManager::UpdateServerNotice(const TAV::C2S::Protocol::Response_SN_Notice_List& notices)
{
    if (!m_serverNotice)
        return;
    m_serverNotice->UpdateServerNotice(notices);
    if (!m_unreadServerNotice)
        return;

    // The player may be reading what the operator has just withdrawn or corrected.
    const auto popup = FindComponent<UIPopup_TimeNotice>(eUIType::P_TimeNotice);
    if (popup && popup->Shows(m_unreadServerNotice->message) && !m_serverNotice->IsUpToDate(*m_unreadServerNotice))
        CutShort(*popup);
    if (!m_serverNotice->Refresh(*m_unreadServerNotice))
        m_unreadServerNotice.reset();
}

// Shows the operator's next notice, or the last one again if the player can't have read it. It waits until the sign-in,
// a fight, a change of scene and every popup are over.
void UIManager::ShowServerNotice()
{
    if (!Ombrine::Tools::IsEnterLobbyScene || SceneManager::IsEnteringScene() || SceneManager::IsInGameSceneCurrent() ||
        IsTimeRunning() || CheckActivePopupStack())
        return;
    if (!m_unreadServerNotice && m_serverNotice->ServerNoticeQueueCount() == 0)
        m_serverNotice->CheckServerNotice();

    // A notice may have ended while it waited.
    while (!m_unreadServerNotice || m_unreadServerNotice->endTime < DateTimeExts::ServerTimeNow()) {
        std::optional<ServerNoticeInfo> next = m_serverNotice->GetServerNoticeData();
        m_unreadServerNotice = next ? std::make_unique<ServerNoticeInfo>(std::move(*next)) : nullptr;
        if (!next)
            return;
    }
    constexpr float bytesPerSecond = 15; // for whoever reads slowly
    const std::string& message = m_unreadServerNotice->message;
    UIPopup_TimeNotice::Open(message, std::max(ServerNotice::DisplaySeconds, message.size() / bytesPerSecond),
                             {this, [this] { m_unreadServerNotice.reset(); }});
}

void UIManager::CutShort(UIPopup_TimeNotice& notice)
{
    std::unique_ptr<ServerNoticeInfo> unread = std::move(m_unreadServerNotice);
    notice.OnClickClose();
    m_unreadServerNotice = std::move(unread);
}

// --- Nothing calls these yet ---

void UIManager::SetAppearanceObject(SceneObject* target, std::string methodName, Value value)
{
    appearanceContainer.Enqueue({target, std::move(methodName), std::move(value)});
    appearanceContainer.Dequeue();
}

void UIManager::OpenRemainAppearanceObject()
{
    appearanceContainer.IsPlaying = false;
    appearanceContainer.Dequeue();
}
