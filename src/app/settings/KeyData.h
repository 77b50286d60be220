#pragma once
#include "core/ids.h"
#include "core/ids/controls.h"

#include <string>

namespace GameData {
// The key, button or axis that an action is bound to.
struct KeyData {
    static constexpr int32_t TRIGGER_VALUE_0 = 10000;
    static constexpr int32_t TRIGGER_VALUE_1 = 100000;
    static constexpr int32_t TRIGGER_VALUE_2 = 1000000;
    static constexpr int32_t KEY_AXIS_VALUE = 510;
    static constexpr int32_t KEY_AXIS_SIGN_VALUE = 100;

    // The binding to nothing.
    static const KeyData EMPTY;

    static constexpr KeyData Create(KeyCode key, bool trigger0 = false, bool trigger1 = false, bool trigger2 = false)
    {
        return {key, trigger0, trigger1, trigger2};
    }

    static constexpr KeyData Create(KeyAxisType axis, KeyAxisSignType sign, bool trigger0 = false,
                                    bool trigger1 = false, bool trigger2 = false)
    {
        return {KeyCode::None, trigger0, trigger1, trigger2, axis, sign};
    }

    // Unpacks what ToInt has made.
    static KeyData Create(int32_t packed);

    // Packs the binding for the local settings. Only the first trigger flag that is set counts.
    int32_t ToInt() const;

    bool operator==(const KeyData& other) const { return ToInt() == other.ToInt(); }

    bool IsNone() const { return keyCode == KeyCode::None && keyAxisType == KeyAxisType::None; }

    // These tell the state in this frame. An axis has no edges: it "goes down" in every frame in which it is pushed to
    // its side, and "goes up" in every other.
    bool GetKeyDown() const;
    bool GetKey() const;
    bool GetKeyUp(bool ignoreTriggerKey) const;

    // Tells whether the binding's modifier is held. A binding without a modifier needs all of them released.
    bool CheckTrigger() const;

    // The name that the player reads, as the active profile gives it.
    std::string GetName() const;

    // Nothing calls this yet.
    std::string ToString() const;

    KeyCode keyCode{};

    // With one of these flags, the key acts only while that modifier of the profile is held.
    bool isTrigger0 = false;
    bool isTrigger1 = false;
    bool isTrigger2 = false;

    // A binding with an axis ignores `keyCode`.
    KeyAxisType keyAxisType{};
    KeyAxisSignType keyAxisSignType{};
};

inline constexpr KeyData KeyData::EMPTY{};
} // namespace GameData
