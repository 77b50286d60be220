#pragma once
#include "app/ui/UIBase.h"
#include "core/ids.h"
#include "core/ids/controls.h"
#include "engine/scene/Child.h"
#include "engine/ui/Dropdown.h"

// Offers the choice between the keyboard and a game pad, while a pad with a registered profile is connected. The game
// registers none, so this stays hidden. When the pad goes, it reports the keyboard.
class UIUnit_JoystickSelect : public UIBase {
public:
    void SetCallback(std::function<void(KeyMappingType)> callback) { m_onChangeJoystickSelect = std::move(callback); }

    void OnEnabled() override { m_objRoot->SetActive(m_connectJoystickType != KeyMappingType::None); }

    void OnFrame() override { CheckJoystickConnect(); }

private:
    void CheckJoystickConnect();
    std::vector<std::string> CreateOptionList() const;
    void OnValueChanged(int32_t index);

    std::function<void(KeyMappingType)> m_onChangeJoystickSelect;
    KeyMappingType m_connectJoystickType = KeyMappingType::None;

    Child<SceneObject> m_objRoot;
    Child<Dropdown> m_dropdown;
    FIELDS_OF(UIUnit_JoystickSelect, UIBase, m_objRoot, m_dropdown)
    METHODS(UIUnit_JoystickSelect, (OnValueChanged, m_dropdown))
};
