// The options page for the keys of keyboard and gamepad.
#include "app/popups/Notice.h"
#include "app/ui/UIManager.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "battle/ui/options/OptionSettingController.h"
#include "battle/ui/options/UIPopup_OptionSetting.h"
#include "core/ids/controls.h"
#include "core/ids/scenes.h"
#include "core/ids/settings.h"
#include "core/text/StringDefine.h"
#include "core/text/StringFormatter.h"

void OptionSettingController::MakeOptionItems_KeySetupTab()
{
    const auto makeSection = [this](std::string_view title, std::initializer_list<KeySettingType> actions) {
        MakeTitleItem(Tab::KeySetup, title);
        for (const KeySettingType action : actions)
            MakeItem_KeySetup(action, StringDefine::GetKeySettingName(action));
    };
    using enum KeySettingType;
    makeSection("System.Corvane.OptionCategory_01_list00.Name", {Left, Right});
    makeSection("System.Corvane.OptionCategory_01_list01.Name",
                {Combo, SkillA, SkillB, SkillC, Finish, Ultimate, MaxModeSkill});
    makeSection("System.Corvane.OptionCategory_01_list02.Name", {Roll, Guard, EscapeSkill});
}

void OptionSettingController::MakeItem_KeySetup(KeySettingType action, std::string title)
{
    m_popup->CreateOptionItem(Tab::KeySetup, SettingType::KeySetup, std::move(title))
        ->SetKeySetupItem(GetKeyDataText(action), action, [this](KeySettingType type) { OnClickKeySetup(type); });
}

void OptionSettingController::InitKeySetupData()
{
    m_selectKeySettingType = KeySettingType::None;
    m_keyMappingData.reset();
    const KeySettingManager* keys = KeySettingManager::Instance();
    if (const KeyMappingData* saved = keys->GetKeyMappingData(keys->KeyMappingType()))
        m_keyMappingData = *saved;
}

void OptionSettingController::RefreshKeySetupItems()
{
    if (!m_popup)
        return;
    for (UIUnit_OptionSettingItem* row : m_popup->OptionSettingItems()) {
        const KeySettingType action = row->KeySettingType();
        if (action == KeySettingType::None)
            continue;
        row->SetKeySetupText(GetKeyDataText(action));
        row->SetActiveKeySetupTooltip(action == m_selectKeySettingType);
        row->SetKeySetupTextColor(GetKeyDataTextColor(action));
    }
}

std::string OptionSettingController::GetKeyDataText(KeySettingType action) const
{
    return m_keyMappingData ? m_keyMappingData->KeyProfile().GetName(m_keyMappingData->Get(action, 0)) : std::string();
}

OptionKeySetupColorType OptionSettingController::GetKeyDataTextColor(KeySettingType action) const
{
    if (!m_keyMappingData)
        return OptionKeySetupColorType::Default;
    const GameData::KeyData key = m_keyMappingData->Get(action, 0);
    if (key.IsNone())
        return OptionKeySetupColorType::Nothing;
    const bool isSaved = key == KeySettingManager::Instance()->GetKeyData(action, 0);
    return isSaved ? OptionKeySetupColorType::Default : OptionKeySetupColorType::Changed;
}

void OptionSettingController::OnClickKeySetup(KeySettingType action)
{
    if (action == KeySettingType::Pause)
        return Notice("키 변경 불가", 3);
    m_selectKeySettingType = action;
    RefreshKeySetupItems();
}

void OptionSettingController::OnPressInputKeyData(GameData::KeyData key)
{
    if (m_selectKeySettingType == KeySettingType::None || !m_keyMappingData)
        return;
    const KeySettingType action = std::exchange(m_selectKeySettingType, KeySettingType::None);
    m_keyMappingData->UniqueSet(action, 0, key);

    // A digit works on the keypad too.
    if (key.keyCode >= KeyCode::Alpha0 && key.keyCode <= KeyCode::Alpha9) {
        key.keyCode = KeyCode(int32_t(key.keyCode) + UIUnit_KeySetupListener::NUM_DIFF);
        m_keyMappingData->UniqueSet(action, 1, key);
    }
    RefreshKeySetupItems();
}

bool OptionSettingController::CancelKeySetup()
{
    if (std::exchange(m_selectKeySettingType, KeySettingType::None) == KeySettingType::None)
        return false;
    RefreshKeySetupItems();
    return true;
}

void OptionSettingController::AskToSaveKeys()
{
    const auto isChanged = [this](const UIUnit_OptionSettingItem* row) {
        return GetKeyDataTextColor(row->KeySettingType()) == OptionKeySetupColorType::Changed;
    };
    if (std::ranges::none_of(m_popup->OptionSettingItems(), isChanged))
        return;
    UIManager::Instance->ShowSystemMsg_CustomButton(
        FormatTag("System.Corvane.EditButton.ExitPopupTitle.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupText.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupSaveBtn.Name"),
        FormatTag("System.Corvane.EditButton.ExitPopupExitBtn.Name"), SystemMsgType::Type_OkCloseAndHideBack,
        [this] { OnClickKeySetupSave(); }, [this] { InitKeySetupData(); });
}

void OptionSettingController::OnClickKeySetupSave()
{
    if (!m_keyMappingData)
        return;
    m_selectKeySettingType = KeySettingType::None;
    KeySettingManager* keys = KeySettingManager::Instance();
    keys->SaveSetting(keys->KeyMappingType(), *m_keyMappingData);
    RefreshKeySetupItems();
}

void OptionSettingController::OnClickKeySetupReset()
{
    const auto reset = [this] {
        KeySettingManager* keys = KeySettingManager::Instance();
        keys->ResetSetting(keys->KeyMappingType());
        InitKeySetupData();
        RefreshKeySetupItems();
    };
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Corvane.Option_Button_Reset.Name"),
                                       FormatTag("System.Corvane.OptionInfo_03.Name"), SystemMsgType::Type_OkCancel,
                                       reset, {});
}

void OptionSettingController::OnChangeJoystickSelect(KeyMappingType type)
{
    KeySettingManager::Instance()->ChangeKeyMappingType(type);
    InitKeySetupData();
    RefreshKeySetupItems();
}
