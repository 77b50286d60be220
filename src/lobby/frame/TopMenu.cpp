#include "lobby/frame/TopMenu.h"

#include "app/ui/UIManager.h"
#include "core/ids/views.h"
#include "lobby/frame/UIUnit_TopMenu.h"
#include "lobby/home/UIView_Lobby_2.h"

TopMenu::TopMenu(UIUnit_TopMenu* unit) : m_topMenu(unit)
{
    unit->Initialize();
    unit->m_onClickHide = [] {
        if (const auto lobby = UIManager::Instance->FindComponent<UIView_Lobby_2>(eUIType::V_Lobby_canvas))
            lobby->OnClickHide();
    };
}

void TopMenu::Release()
{
    m_topMenu = nullptr;
}

void TopMenu::SetContentsName(const std::string& name)
{
    m_topMenu->SetContentsName(name);
}

void TopMenu::EnableBackButton(bool enable)
{
    m_topMenu->EnableBackButton(enable);
}

void TopMenu::SetHelpIndex(int32_t index)
{
    m_topMenu->SetHelpIndex(index);
}

void TopMenu::EnableTopMenu(bool enable)
{
    m_topMenu->SetActive(enable);
}

void TopMenu::SetCurrencyInfo()
{
    m_topMenu->SetCurrencyInfo();
}

void TopMenu::Toggle()
{
    m_topMenu->HideToggle();
}

void TopMenu::EnableHideBtn(bool enable)
{
    m_topMenu->EnableHideBtn(enable);
}

void TopMenu::ToggleQuickMenu(bool show)
{
    m_topMenu->ToggleQuickMenu(show);
}

bool TopMenu::IsShowQuickMenu() const
{
    return m_topMenu->IsShowQuickMenu();
}
