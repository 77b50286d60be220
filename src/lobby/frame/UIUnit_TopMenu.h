#pragma once
#include "app/ui/UIBase.h"
#include "engine/scene/Child.h"
#include "lobby/frame/HideTweens.h"

class UIPage_QuickMenuGroup;
class UIUnit_AccountExp;
class UIUnit_AccountIcon;
class UIUnit_HelpButton;
class UIUnit_TopMenuCurrency;

// The top menu's way back, with the name of the screen.
class UIUnit_BackButton : public UIBase {
public:
    void SetContentsName(const std::string& name);

private:
    void OnClickBack();

    Child<Text> m_txtName;
    FIELDS_OF(UIUnit_BackButton, UIBase, m_txtName)
    METHODS(UIUnit_BackButton, OnClickBack)
};

// The player's icon, name and level. A tap leads to the profile.
class UIUnit_Profile : public UIBase {
public:
    void Initialize() override;
    void SetNickname(const std::string& name);

private:
    void OnClickProfile();

    Child<UIUnit_AccountIcon> m_unitAccountIcon;
    Child<UIUnit_AccountExp> m_unitExp;
    Child<Text> m_txtNickname;
    FIELDS_OF(UIUnit_Profile, UIBase, m_unitAccountIcon, m_unitExp, m_txtNickname)
    METHODS(UIUnit_Profile, OnClickProfile)
};

// The bar at the top of the lobby's screens: the way back, the title, the currencies and the quick menu.
class UIUnit_TopMenu : public UIBase {
public:
    void Initialize() override;
    void SetContentsName(const std::string& name);

    // The back button takes the place of the profile, and the hide button that of the home button.
    void EnableBackButton(bool enable);
    void EnableHideBtn(bool enable);

    void HideToggle() { m_hide.Toggle(); }

    bool IsShowQuickMenu() const;
    void ToggleQuickMenu(bool show);
    void SetHelpIndex(int32_t index);
    void EnableHelp(bool enable);

    // Shows the balances that belong to the view on top, and lifts the menu above that view.
    void SetCurrencyInfo();

    std::function<void()> m_onClickHide;

private:
    void OnClickHome();
    void OnClickHide();
    void OnClickApRecover();
    void OnClickLatency();
    void OnClickCurrencyDetail();
    void OnClickCurrencyDetailClose();

    void OnClickQuickMenu() { ToggleQuickMenu(true); }

    HideTweens m_hide;
    Child<UIUnit_Profile> m_unitProfile;
    Child<UIUnit_BackButton> m_unitBackButton;
    Child<UIPage_QuickMenuGroup> m_quickMenuGroup;
    Child<SceneObject> m_objCurrencyDetail;
    Child<UIUnit_HelpButton> m_unitHelpButton;
    Child<UIUnit_TopMenuCurrency> m_unitCurrency;
    Child<SceneObject> m_btnHide;
    Child<SceneObject> m_btnHome;
    FIELDS_OF(UIUnit_TopMenu, UIBase, m_hide, m_unitProfile, m_unitBackButton, m_quickMenuGroup, m_objCurrencyDetail,
              m_unitHelpButton, m_unitCurrency, m_btnHide, m_btnHome)
    METHODS(UIUnit_TopMenu, OnClickHome, OnClickHide, OnClickApRecover, OnClickLatency, OnClickCurrencyDetail,
            OnClickCurrencyDetailClose, OnClickQuickMenu)
};
