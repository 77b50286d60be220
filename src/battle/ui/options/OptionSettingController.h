#pragma once
#include "app/settings/LanguageManager.h"
#include "battle/ui/keys/KeyMappingData.h"
#include "core/ids/controls.h"
#include "core/patterns/Singleton.h"
#include "engine/base/Object.h"

#include <optional>

class UIPopup_OptionSetting;
class UIUnit_OptionSettingItem;

// Makes the rows of the option screen, and turns what the player does there into calls of the OptionManager. An option
// is stored at once; changed keys wait in a working copy until the player saves them.
class OptionSettingController : public Singleton<OptionSettingController> {
public:
    // The choice of the quality row that the other graphics rows switch to, and that the player can't pick.
    static constexpr int32_t GraphicQualityCustomIndex = 3;

    static constexpr bool UseKeySetupTab = true;
    static constexpr bool UsePushTab = true;
    static constexpr bool UseETCTab = false;
    static constexpr bool UseProfileTab = true;

    // Asks whether a wallet is linked, and opens the screen whatever the answer is.
    static void OpenPopup();

    // Opens the screen without asking.
    static void OpenOptionPopup();

    // Returns the whole number that the setting's row shows.
    int32_t GetValue(SettingType type) const;

    // Returns what the row shows for a stored value of 1. A slider ends there.
    static int32_t GetMaxValue(SettingType type);

private:
    using Tab = OptionSettingTabType;
    using eLanguage = LanguageManager::eLanguage;
    using Self = OptionSettingController;

    void Attach(UIPopup_OptionSetting* popup);
    void SetTabUnitList();
    void OnChangeSettingTabType(Tab tab);
    void RefreshOptionItemValues();

    // --- Making the rows. Titles and labels are tags, except a key's title and the choices of a radio row. ---

    void MakeOptionItems();
    void MakeOptionItems_KeySetupTab();
    void MakeOptionItems_GameTab();
    void MakeGraphicsItems();
    void MakeItem_CacheClear();
    void MakeItem_DataReset();
    void MakeItem_LanguageSelect();
    void MakeItem_PushList();
    void MakeItem_KeySetup(KeySettingType action, std::string title);

    // Stores what the player has chosen in a row, and does what else belongs to that option. `value` is the one that
    // the OptionManager keeps.
    using Change = void (OptionSettingController::*)(SettingType type, float value);

    void MakeTitleItem(Tab tab, std::string_view title);
    void MakeSwitch(Tab tab, SettingType type, std::string_view title, Change change);
    void MakeRadio(SettingType type, std::string_view title, const std::vector<std::string>& choices, Change change);
    void MakeSlider(SettingType type, std::string_view title, Change change);

    // Returns what a row calls with the number that it shows now.
    std::function<void(int32_t shown)> Changing(SettingType type, Change change);

    void MakeButton(Tab tab, std::string_view title, std::string_view label, std::function<void()> onClick);
    UIUnit_OptionSettingItem* FindOptionItem(SettingType type) const;

    // --- Options ---

    void Store(SettingType type, float value);
    void OnChangeGraphicQuality(SettingType type, float quality);
    void OnChangeGraphicDetail(SettingType type, float value);
    void SetGraphicQualityCustom();
    void OnChangeVolume(SettingType channel, float value);
    void OnChangeNewsPush(SettingType type, float on);
    void OnChangeGamePush(SettingType type, float on);
    void OnChangeGamePushKind(SettingType type, float on);
    void SetActiveGamePushToggles();
    static void SetAllowPushNotification(bool selectToggle);
    void OnClickControlSetting();
    void OnClickDataReset();
    void OnClickLanguageSelect(int32_t index);

    // The position of the language in m_languageOptions, or -1.
    int32_t GetLanguageValue(eLanguage language) const;

    // --- Keys ---

    void InitKeySetupData();
    void RefreshKeySetupItems();
    std::string GetKeyDataText(KeySettingType action) const;
    OptionKeySetupColorType GetKeyDataTextColor(KeySettingType action) const;
    void OnClickKeySetup(KeySettingType action);
    void OnPressInputKeyData(GameData::KeyData key);

    // Returns whether a row was waiting for a key.
    bool CancelKeySetup();

    // All other options are stored at once. So whoever leaves the page with keys that he hasn't saved is asked.
    void AskToSaveKeys();

    void OnClickKeySetupSave();
    void OnClickKeySetupReset();
    void OnChangeJoystickSelect(KeyMappingType type);

    Ref<UIPopup_OptionSetting> m_popup;
    std::vector<eLanguage> m_languageOptions;

    // The working copy of the active profile's bindings.
    std::optional<KeyMappingData> m_keyMappingData;

    // The action that waits for a key.
    KeySettingType m_selectKeySettingType = KeySettingType::None;
};
