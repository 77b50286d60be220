#pragma once
#include "battle/Fwd.h"
#include "core/ids.h"
#include "core/ids/controls.h"

#include <array>
#include <string_view>

// The keys of the authoring scene: two for each action, stored apart from the player's own. An object reads them once,
// when it is made.
class KeyMappingData_ContentTool {
public:
    // KeyCode::None leaves a slot unused.
    using Keys = std::array<KeyCode, 2>;

    KeyMappingData_ContentTool();

    // These read and write one stored key. `action` is a name such as "Up", "SkillA" or "UltimateD".
    static KeyCode GetKeyCode(std::string_view action, int32_t slot);
    static void SetKeyCode(std::string_view action, int32_t slot, KeyCode key);

    // Stores the standard keys, with the escape skill on B. The keys of the derived skill and of max mode stay.
    static void ResetData();

    // Both return unused slots for what is no action.
    Keys KeysOf(std::string_view action) const;
    Keys KeysOfButton(AnimationState state) const;

private:
    std::array<Keys, 26> m_keys;
};
