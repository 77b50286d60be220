#include "app/settings/KeyData.h"

#include "battle/ui/keys/IKeyProfile.h"
#include "battle/ui/keys/KeySettingManager.h"
#include "core/ids/controls.h"
#include "core/math/FloatCompare.h"
#include "engine/system/Input.h"

#include <fmt/format.h>

namespace {
// A button of "any game pad" also answers for the same button of the first pad.
bool AskKey(KeyCode code, bool (*isInState)(Key))
{
    constexpr int32_t toFirstPad = int32_t(KeyCode::Joystick1Button0) - int32_t(KeyCode::JoystickButton0);
    const bool isOfAnyPad = code >= KeyCode::JoystickButton0 && code <= KeyCode::JoystickButton19;
    return isInState(Key(code)) || (isOfAnyPad && isInState(Key(int32_t(code) + toFirstPad)));
}

bool IsAxisPushed(const GameData::KeyData& key)
{
    const float value = Input::Axis(NameOf(key.keyAxisType));
    return key.keyAxisSignType == KeyAxisSignType::Negative ? FloatCompare::LessThan(value, 0)
                                                            : FloatCompare::GreaterThan(value, 0);
}
} // namespace

namespace GameData {
KeyData KeyData::Create(int32_t packed)
{
    KeyData key;
    key.isTrigger0 = packed >= TRIGGER_VALUE_0 && packed < TRIGGER_VALUE_1;
    key.isTrigger1 = packed >= TRIGGER_VALUE_1 && packed < TRIGGER_VALUE_2;
    key.isTrigger2 = packed >= TRIGGER_VALUE_2;

    const int32_t body = packed % TRIGGER_VALUE_0;
    if (body < KEY_AXIS_VALUE) {
        key.keyCode = static_cast<KeyCode>(body);
        return key;
    }
    key.keyAxisSignType = static_cast<KeyAxisSignType>((body - KEY_AXIS_VALUE) / KEY_AXIS_SIGN_VALUE);
    key.keyAxisType = static_cast<KeyAxisType>((body - KEY_AXIS_VALUE) % KEY_AXIS_SIGN_VALUE);
    return key;
}

int32_t KeyData::ToInt() const
{
    const int32_t prefix = isTrigger0   ? TRIGGER_VALUE_0
                           : isTrigger1 ? TRIGGER_VALUE_1
                           : isTrigger2 ? TRIGGER_VALUE_2
                                        : 0;
    if (keyAxisType == KeyAxisType::None)
        return prefix + static_cast<int32_t>(keyCode);
    const int32_t sign = static_cast<int32_t>(keyAxisSignType) * KEY_AXIS_SIGN_VALUE;
    return prefix + KEY_AXIS_VALUE + sign + static_cast<int32_t>(keyAxisType);
}

bool KeyData::GetKeyDown() const
{
    if (IsNone())
        return false;
    return (keyAxisType != KeyAxisType::None ? IsAxisPushed(*this) : AskKey(keyCode, Input::WentDown)) &&
           CheckTrigger();
}

bool KeyData::GetKey() const
{
    if (IsNone())
        return false;
    return (keyAxisType != KeyAxisType::None ? IsAxisPushed(*this) : AskKey(keyCode, Input::IsHeld)) && CheckTrigger();
}

bool KeyData::GetKeyUp(bool ignoreTriggerKey) const
{
    if (IsNone() || (!ignoreTriggerKey && !CheckTrigger()))
        return false;
    if (keyAxisType == KeyAxisType::None)
        return AskKey(keyCode, Input::WentUp);
    const float value = Input::Axis(NameOf(keyAxisType));
    return keyAxisSignType == KeyAxisSignType::Negative ? value >= 0 : FloatCompare::LessOrEqualTo(value, 0);
}

bool KeyData::CheckTrigger() const
{
    const KeySettingManager* keys = KeySettingManager::Instance();
    if (isTrigger0 || isTrigger1 || isTrigger2)
        return keys->IsPressedTrigger(isTrigger0 ? 0 : isTrigger1 ? 1 : 2);
    return !keys->IsPressedTrigger(0) && !keys->IsPressedTrigger(1) && !keys->IsPressedTrigger(2);
}

std::string KeyData::GetName() const
{
    const IKeyProfile* profile = KeySettingManager::Instance()->CurrentKeyProfile();
    return profile ? profile->GetName(*this) : std::string();
}

// --- Nothing calls these yet ---

std::string KeyData::ToString() const
{
    return fmt::format("KeyCode: {0}, IsTrigger: [{1}, {2}, {3}], ", NameOf(keyCode), isTrigger0, isTrigger1,
                       isTrigger2) +
           fmt::format("KeyAxisType: {0}, KeyAxisSignType:{1}, IntValue: {2}", NameOf(keyAxisType),
                       NameOf(keyAxisSignType), ToInt());
}
} // namespace GameData
