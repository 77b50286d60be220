#include "lobby/frame/UIUnit_TopMenu.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/ShortCutManager.h"
#include "app/ui/UIManager.h"
#include "app/widgets/UIUnit_AccountExp.h"
#include "core/ids/scenes.h"
#include "core/ids/shortcuts.h"
#include "data/model/account/MyInfo.h"
#include "economy/currency/ActionPointManager.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "lobby/UIUnit_HelpButton.h"
#include "lobby/frame/QuickMenu.h"
#include "lobby/frame/UIUnit_TopMenuCurrency.h"
#include "lobby/profile/UIUnit_AccountIcon.h"
#include "platform/RegionSelectorManager.h"

REGISTER(UIUnit_BackButton);
REGISTER(UIUnit_Profile);
REGISTER(UIUnit_TopMenu, "V_TopMenu_canvas");

void UIUnit_BackButton::SetContentsName(const std::string& name)
{
    m_txtName->text = name;
}

void UIUnit_BackButton::OnClickBack()
{
    SceneManager::ProcessBackButton();
}

void UIUnit_Profile::Initialize()
{
    m_unitAccountIcon->SetAccountIcon();
    m_unitExp->Initialize();
    SetNickname(MyInfo::Account()->Nickname);
}

void UIUnit_Profile::SetNickname(const std::string& name)
{
    m_txtNickname->text = name;
}

void UIUnit_Profile::OnClickProfile()
{
    ShortCutManager::ShortCut(ShortCutType::Porfile);
}

void UIUnit_TopMenu::Initialize()
{
    UIBase::Initialize();
    m_hide.ShowAtOnce();
    m_quickMenuGroup->Initialize();
    m_unitProfile->Initialize();
    m_objCurrencyDetail->SetActive(false);
    EnableHelp(false);
}

void UIUnit_TopMenu::SetContentsName(const std::string& name)
{
    m_unitBackButton->SetContentsName(name);
}

void UIUnit_TopMenu::EnableBackButton(bool enable)
{
    m_unitBackButton->SetActive(enable);
    m_unitProfile->SetActive(!enable);
}

void UIUnit_TopMenu::EnableHideBtn(bool enable)
{
    m_btnHide->SetActive(enable);
    m_btnHome->SetActive(!enable);
}

bool UIUnit_TopMenu::IsShowQuickMenu() const
{
    return m_quickMenuGroup->IsShow;
}

void UIUnit_TopMenu::ToggleQuickMenu(bool show)
{
    if (show)
        return m_quickMenuGroup->OnClickQuickMenu();
    m_quickMenuGroup->HideQuickMenu();
}

void UIUnit_TopMenu::SetHelpIndex(int32_t index)
{
    m_unitHelpButton->SetData(index);
}

void UIUnit_TopMenu::EnableHelp(bool enable)
{
    m_unitHelpButton->object->SetActive(enable);
}

void UIUnit_TopMenu::SetCurrencyInfo()
{
    m_unitCurrency->ChangeCurrency();

    // The menu lies above a view that has just opened, and below popups.
    if (!UIManager::Instance->CheckActivePopupStack())
        transform->SetSiblingIndex(-1);
}

void UIUnit_TopMenu::OnClickHome()
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby);
}

void UIUnit_TopMenu::OnClickHide()
{
    if (m_onClickHide)
        m_onClickHide();
}

void UIUnit_TopMenu::OnClickApRecover()
{
    ActionPointManager::Instance()->OpenAPRecoverPopup();
}

void UIUnit_TopMenu::OnClickLatency()
{
    RegionSelectorManager::Instance()->OpenRegionSelectorUI();
}

void UIUnit_TopMenu::OnClickCurrencyDetail()
{
    m_objCurrencyDetail->SetActive(true);
}

void UIUnit_TopMenu::OnClickCurrencyDetailClose()
{
    m_objCurrencyDetail->SetActive(false);
}
