#pragma once
#include "app/ui/PopupBase.h"
#include "battle/ui/options/UIUnit_Keyboard.h"

// Lists the saved key of each action, below a picture of the device.
class UIPopup_KeySettingDisplay : public PopupBase {
public:
    // Does nothing while no profile is active.
    static void Open();

    void OnCreated() override;

private:
    void SetKeyboard();
    void SetJoystick();
    void SetKeyDataInfo();

    Child<SceneObject> m_objKeyboardGroup;
    Child<SceneObject> m_objJoystickGroup;
    Child<UIUnit_Keyboard> m_unitKeyboard;
    std::vector<Child<UIUnit_KeyData>> m_unitKeyDatas;
    FIELDS_OF(UIPopup_KeySettingDisplay, PopupBase, m_objKeyboardGroup, m_objJoystickGroup, m_unitKeyboard,
              m_unitKeyDatas)
};
