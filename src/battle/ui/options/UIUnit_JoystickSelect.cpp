#include "battle/ui/options/UIUnit_JoystickSelect.h"

#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"

REGISTER(UIUnit_JoystickSelect);

void UIUnit_JoystickSelect::CheckJoystickConnect()
{
    const KeySettingManager* keys = KeySettingManager::Instance();
    const KeyMappingType found = keys->FindConnectJoystick();
    const KeyMappingType pad = keys->GetKeyProfile(found) ? found : KeyMappingType::None;
    if (std::exchange(m_connectJoystickType, pad) == pad)
        return;
    m_objRoot->SetActive(pad != KeyMappingType::None);
    if (pad == KeyMappingType::None)
        return OnValueChanged(0);
    m_dropdown->options = CreateOptionList();
    m_dropdown->Set(keys->KeyMappingType() == KeyMappingType::Keyboard ? 0 : 1);
}

std::vector<std::string> UIUnit_JoystickSelect::CreateOptionList() const
{
    const KeySettingManager* keys = KeySettingManager::Instance();
    return {keys->GetKeyProfile(KeyMappingType::Keyboard)->DeviceName(),
            keys->GetKeyProfile(m_connectJoystickType)->DeviceName()};
}

void UIUnit_JoystickSelect::OnValueChanged(int32_t index)
{
    const KeyMappingType chosen = index == 0 ? KeyMappingType::Keyboard : m_connectJoystickType;
    if (chosen != KeyMappingType::None && m_onChangeJoystickSelect)
        m_onChangeJoystickSelect(chosen);
}
