#pragma once
#include "app/settings/KeyData.h"
#include "app/ui/PopupBase.h"
#include "battle/ui/options/OptionSettingParts.h"
#include "battle/ui/options/UIUnit_JoystickSelect.h"
#include "battle/ui/options/UIUnit_KeySetupListener.h"
#include "battle/ui/options/UIUnit_OptionSettingItem.h"

#include <span>

class UIUnit_SignInChannel_canvas;

// The tabs and pages of the option screen. OptionSettingController opens it, makes its rows and acts on them.
class UIPopup_OptionSetting : public PopupBase {
public:
    using SignInUnits = std::span<const Ref<UIUnit_SignInChannel_canvas>>;

    void SetCallback(std::function<void(OptionSettingTabType)> tabChanged, std::function<void()> accountReset);
    void SetCallback_KeySetup(std::function<void()> save, std::function<void()> reset,
                              std::function<void(GameData::KeyData)> keyData,
                              std::function<void(KeyMappingType)> joystickSelect);

    // `cancel` is called for the back key, and returns whether a row was waiting for a key. `closed` is called when the
    // player has closed the popup.
    void SetCallback_KeySetupEnd(std::function<bool()> cancel, std::function<void()> closed);

    // Both add to the end of the tab's page, which must exist.
    UIUnit_OptionSettingTitleItem* CreateOptionTitleItem(OptionSettingTabType tab, std::string title);
    UIUnit_OptionSettingItem* CreateOptionItem(OptionSettingTabType tab, SettingType type, std::string title);

    const std::vector<Ref<UIUnit_OptionSettingItem>>& OptionSettingItems() const { return m_optionSettingItems; }

    // These return the first match, or null.
    UIUnit_OptionSettingItem* FindItem(SettingType type) const;
    UIUnit_OptionSettingItem* FindItem(SettingType type, KeySettingType action) const;
    UIUnit_OptionSettingTab* FindTabUnit(OptionSettingTabType tab) const;
    UIPage_OptionSettingGroup* FindPageGroup(OptionSettingTabType tab) const;

    // The first tab that is shown, or None.
    OptionSettingTabType GetFirstTab() const;

    void SelectTab(OptionSettingTabType tab);
    void SetActivePageGroup(OptionSettingTabType tab);

    // --- The profile page ---

    void InitSignInStatus(const std::function<void(SNSManager_Channel)>& onClickSignIn);
    static void SetGoogleUnitFirst(SignInUnits units);
    void SetConnectedState(SNSManager_Channel channel, bool connected);

    // Sends the options to the server, and closes.
    void OnClickClose() override;

    // A row that waits for a key stops waiting first.
    bool EscapeEvent() override;

    void OnCreated() override;

    // Nothing calls this yet.
    static void SetSIWAUnitFirst(SignInUnits units);

    // Is set once the rows have been made.
    bool IsInitialize = false;

private:
    void OnChangedTabType(OptionSettingTabType tab);
    void OnClickAccountReset();
    void OnClickKeySetupSave();
    void OnClickKeySetupReset();
    void OnClickKeyDisplay();

    std::vector<Ref<UIUnit_OptionSettingItem>> m_optionSettingItems;
    std::function<void(OptionSettingTabType)> m_onTabChanged;
    std::function<void()> m_onClickAccountReset;
    std::function<void()> m_onClickKeySetupSave;
    std::function<void()> m_onClickKeySetupReset;
    std::function<bool()> m_onCancelKeySetup;
    std::function<void()> m_onClosed;

    Child<UIUnit_OptionSettingItem> m_itemTemplate;
    Child<UIUnit_OptionSettingTitleItem> m_titleItemTemplate;
    std::vector<Child<UIUnit_OptionSettingTab>> m_unitTabs;
    std::vector<Child<UIPage_OptionSettingGroup>> m_pageGroups;
    Child<UIUnit_KeySetupListener> m_unitKeySetupListener;
    Child<UIUnit_JoystickSelect> m_unitJoystickSelect;
    FIELDS_OF(UIPopup_OptionSetting, PopupBase, m_itemTemplate, m_titleItemTemplate, m_unitTabs, m_pageGroups,
              m_unitKeySetupListener, m_unitJoystickSelect)
    METHODS(UIPopup_OptionSetting, OnClickAccountReset, OnClickKeySetupSave, OnClickKeySetupReset, OnClickKeyDisplay)
};
