#include "battle/ui/options/UIPopup_KeySettingDisplay.h"

#include "app/settings/OptionManager.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "core/ids/settings.h"
#include "engine/system/KeyboardLayout.h"

REGISTER(UIPopup_KeySettingDisplay, "P_KeySettingDisplay_canvas");

void UIPopup_KeySettingDisplay::Open()
{
    const KeyMappingType type = KeySettingManager::Instance()->KeyMappingType();
    if (type == KeyMappingType::Keyboard)
        OpenPopup(&UIPopup_KeySettingDisplay::SetKeyboard);
    else if (type != KeyMappingType::None)
        OpenPopup(&UIPopup_KeySettingDisplay::SetJoystick);
}

void UIPopup_KeySettingDisplay::OnCreated()
{
    PopupBase::OnCreated();
    KeyboardLayout::changed.Add(this, [this] { SetKeyDataInfo(); });
}

void UIPopup_KeySettingDisplay::SetKeyboard()
{
    m_objKeyboardGroup->SetActive(true);
    m_objJoystickGroup->SetActive(false);
    m_unitKeyboard->InitializeItems();
    m_unitKeyboard->ApplySelectColors();
    SetKeyDataInfo();
}

void UIPopup_KeySettingDisplay::SetJoystick()
{
    m_objKeyboardGroup->SetActive(false);
    m_objJoystickGroup->SetActive(true);
    SetKeyDataInfo();
}

void UIPopup_KeySettingDisplay::SetKeyDataInfo()
{
    const bool isAutoGuard = OptionManager::Instance()->GetBool(SettingType::AutoGuard);
    for (UIUnit_KeyData* unit : m_unitKeyDatas) {
        const GameData::KeyData key = KeySettingManager::Instance()->GetKeyData(unit->Action(), 0);
        unit->SetActive(unit->Action() != KeySettingType::Guard || !isAutoGuard);
        unit->SetKeyText(key);
        unit->SetSelectByKeyGroup(KeySettingManager::CovertToKeyGroupType(unit->Action()));
        unit->ApplyKeySize(KeyMappingType::Keyboard, key);
    }
}
