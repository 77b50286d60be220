#include "app/settings/KeyData.h"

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
} // namespace GameData
