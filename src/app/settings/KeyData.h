#pragma once
#include "core/ids.h"

namespace GameData {
// The key, button or axis that an action is bound to.
struct KeyData {
    static constexpr int32_t TRIGGER_VALUE_0 = 10000;
    static constexpr int32_t TRIGGER_VALUE_1 = 100000;
    static constexpr int32_t TRIGGER_VALUE_2 = 1000000;
    static constexpr int32_t KEY_AXIS_VALUE = 510;
    static constexpr int32_t KEY_AXIS_SIGN_VALUE = 100;

    // Unpacks what ToInt has made.
    static KeyData Create(int32_t packed);

    // Packs the binding for the local settings. Only the first trigger flag that is set counts.
    int32_t ToInt() const;

    bool operator==(const KeyData& other) const { return ToInt() == other.ToInt(); }

    KeyCode keyCode{};

    // With one of these flags, the key acts only while that modifier of the profile is held.
    bool isTrigger0 = false;
    bool isTrigger1 = false;
    bool isTrigger2 = false;

    // A binding with an axis ignores `keyCode`.
    KeyAxisType keyAxisType{};
    KeyAxisSignType keyAxisSignType{};
};
} // namespace GameData
