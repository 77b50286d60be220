#include "battle/ui/options/UIUnit_KeySetupListener.h"

#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "engine/system/Input.h"

REGISTER(UIUnit_KeySetupListener);

void UIUnit_KeySetupListener::OnFrame()
{
    const IKeyProfile* profile = KeySettingManager::Instance()->CurrentKeyProfile();
    if (!profile || !m_onPressKeyData)
        return;
    const auto modifiers = GameData::KeyData::Create(KeyCode::None, profile->IsPressedTrigger(0),
                                                     profile->IsPressedTrigger(1), profile->IsPressedTrigger(2));
    if (!ReportAxis(*profile, modifiers) && Input::AnyWentDown())
        ReportKeys(*profile, modifiers);
}

bool UIUnit_KeySetupListener::ReportAxis(const IKeyProfile& profile, GameData::KeyData modifiers) const
{
    for (int32_t number = int32_t(KeyAxisType::Horizontal); number <= int32_t(KeyAxisType::Axis10); ++number) {
        const auto axis = KeyAxisType(number);
        const float value = profile.IsSettingAble(axis) ? Input::Axis(NameOf(axis)) : 0;
        if (value == 0)
            continue;
        GameData::KeyData pushed = modifiers;
        pushed.keyAxisType = axis;
        pushed.keyAxisSignType = value > 0 ? KeyAxisSignType::Positive : KeyAxisSignType::Negative;
        m_onPressKeyData(pushed);
        return true;
    }
    return false;
}

void UIUnit_KeySetupListener::ReportKeys(const IKeyProfile& profile, GameData::KeyData modifiers) const
{
    for (const Key key : Input::AllKeys()) {
        const bool isMouseButton = key >= Key::Mouse0 && key <= Key::Mouse6;
        if (key == Key::None || isMouseButton || !Input::WentDown(key) || !profile.IsSettingAble(KeyCode(key)))
            continue;
        const bool isKeypadDigit = key >= Key::Keypad0 && key <= Key::Keypad9;
        const bool isDigit = isKeypadDigit || (key >= Key::Alpha0 && key <= Key::Alpha9);
        GameData::KeyData pressed = modifiers;
        pressed.keyCode = KeyCode(int32_t(key) - (m_isNumPadToKeyPad && isKeypadDigit ? NUM_DIFF : 0));
        m_onPressKeyData(pressed);
        if (m_isNumPadToKeyPad && isDigit)
            return;
    }
}
