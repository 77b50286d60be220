#include "app/settings/OptionManager.h"
#include "app/ui/UIManager.h"
#include "battle/ui/input/ExternalInputAdapters.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/pad/UIView_Controller.h"
#include "core/ids/controls.h"
#include "core/ids/fighters.h"
#include "core/ids/settings.h"
#include "core/ids/views.h"
#include "engine/services/JavaHost.h"
#include "engine/system/Input.h"
#include "phone/DeviceHost.h"
#include "tests/battle/support/ScriptedFight.h"
#include "unused/battle/ExternalInputContentTool.h"

#include <gtest/gtest.h>

namespace {
// A fighter with the real pad, and a controller of its own that reads both devices.
struct Devices : testing::Test {
    Devices()
    {
        RunToEnd(OpenUIRoot());
        RunToEnd(UIManager::Instance->LoadUI(eUIType::V_Controller_canvas));
        pad = dynamic_cast<UIView_Controller*>(UIManager::Instance->OpenUI(eUIType::V_Controller_canvas));
        pad->SetSkillButtonData(&fight.Local());
        controller = SceneObject::Create("Controller")->Add<InputController>();
        controller->Initialize(&fight.Local());
        controller->SetControllerUI(nullptr, pad);
        controller->SetExternalInput(std::make_unique<ExternalInputKeyboardAndJoystick>());
    }

    // Returns the button that the fighter is asked for in the next frame.
    UIActionButton* Put(KeyCode key, bool held)
    {
        Input::PutKey(Key(key), held);
        Application::Step();
        return controller->GetPressedAction();
    }

    UIActionButton* Slot(SkillSlotType slot) const { return pad->GetSkillButton(slot)->m_uiActionButton; }

    ScriptedFight fight;
    Ref<UIView_Controller> pad;
    Ref<InputController> controller;
};

TEST_F(Devices, EachKeyHoldsItsButton)
{
    using enum KeyCode;
    EXPECT_EQ(Put(D, true), nullptr) << "with auto guard";
    Put(D, false);
    OptionManager::Instance()->SetValue(SettingType::AutoGuard, 0);

    const std::tuple<KeyCode, KeyCode, UIActionButton*> cases[] = {
        {A, JoystickButton0, pad->ComboActionButton()},
        {D, JoystickButton6, pad->GuardActionButton()},
        {Q, JoystickButton2, Slot(SkillSlotType::ActiveSkill_1)},
        {E, JoystickButton1, Slot(SkillSlotType::ActiveSkill_3)},
        {F, JoystickButton5, Slot(SkillSlotType::UltimateSkill)},
        {Space, JoystickButton8, Slot(SkillSlotType::EscapeSkill)},
    };
    for (const auto& [onKeyboard, onPad, button] : cases) {
        for (const KeyCode key : {onKeyboard, onPad}) {
            SCOPED_TRACE(NameOf(key));
            EXPECT_EQ(Put(key, true), button);
            EXPECT_EQ(Put(key, false), nullptr);
        }
    }
}

TEST_F(Devices, OneDeviceDoesNotReleaseWhatAnotherHolds)
{
    UIActionButton* skill = Put(KeyCode::Q, true);
    ASSERT_TRUE(skill);
    Put(KeyCode::JoystickButton2, true);
    EXPECT_EQ(Put(KeyCode::JoystickButton2, false), skill);
    EXPECT_EQ(Put(KeyCode::Q, false), nullptr);
}

TEST_F(Devices, ASwappedSlotPressesItsDerivedButton)
{
    UIUnit_SkillButton* slot = pad->GetSkillButton(SkillSlotType::ActiveSkill_1);
    slot->m_derivedSkillButton->Initialize();
    slot->IsSwapDerivedSkill = true;
    EXPECT_EQ(Put(KeyCode::Q, true), slot->m_derivedSkillButton->m_uiActionButton.Get());
    slot->IsSwapDerivedSkill = false;
    EXPECT_EQ(Put(KeyCode::Q, false), nullptr);
}

TEST_F(Devices, TheGamePadVibratesForASkillUnlessThePlayerDeclines)
{
    phone::InstallDeviceHost({});
    const auto countPulses = [] { return std::ranges::count(JavaHost::Calls(), "vibrate", &JavaHost::Call::method); };
    const auto press = [this](KeyCode key) {
        Put(key, true);
        Put(key, false);
    };
    press(KeyCode::Q);
    EXPECT_EQ(countPulses(), 0);
    press(KeyCode::JoystickButton2);
    EXPECT_EQ(countPulses(), 1);
    OptionManager::Instance()->SetValue(SettingType::Vibrate, 0);
    press(KeyCode::JoystickButton2);
    EXPECT_EQ(countPulses(), 1);
}

TEST_F(Devices, SteerOnlyWhileThePadIsShown)
{
    Input::PutAxis("Axis5", 0.4f);
    Application::Step();
    EXPECT_EQ(controller->GetJoystickDir().x, 1);
    Put(KeyCode::LeftArrow, true);
    EXPECT_EQ(controller->GetJoystickDir().x, -1);

    pad->SetActive(false);
    EXPECT_EQ(Put(KeyCode::Q, true), nullptr);
    EXPECT_FALSE(controller->IsJoystickInput());
}

// A finish holds its opponent still, who has to guard right afterwards.
TEST_F(Devices, AKeyThatGoesDownWhileTheFighterIsFrozenCountsAfterwards)
{
    fight.Local().SetCondition(ActorConditions::Freeze);
    EXPECT_EQ(Put(KeyCode::Q, true), nullptr);
    Application::Step();
    fight.Local().RemoveCondition(ActorConditions::Freeze);
    EXPECT_EQ(controller->GetPressedAction(), Slot(SkillSlotType::ActiveSkill_1));
}

// Each round gives the fighter new devices. Until then nobody has asked for its keys.
TEST_F(Devices, AKeyThatGoesDownBeforeTheRoundBeginsCountsFromThenOn)
{
    OptionManager::Instance()->SetValue(SettingType::AutoGuard, 0);
    Input::PutKey(Key(KeyCode::D), true);
    Application::Step();
    Application::Step();
    EXPECT_EQ(controller->GetPressedAction(), nullptr);
    controller->SetExternalInput(std::make_unique<ExternalInputKeyboardAndJoystick>());
    EXPECT_EQ(controller->GetPressedAction(), pad->GuardActionButton());
    EXPECT_EQ(Put(KeyCode::D, false), nullptr);
}

TEST_F(Devices, TheAuthoringSceneHasKeysOfItsOwn)
{
    KeyMappingData_ContentTool::ResetData();
    KeyMappingData_ContentTool::SetKeyCode("Combo", 1, KeyCode::Tab);
    controller->SetExternalInput(std::make_unique<ExternalInputContentTool>());
    for (const auto& [key, state] : {std::pair(KeyCode::Tab, AnimationState::Combo),
                                     {KeyCode::E, AnimationState::Guard},
                                     {KeyCode::B, AnimationState::EscapeSkill}}) {
        const UIActionButton* button = Put(key, true);
        EXPECT_TRUE(button && button->state == state) << NameOf(key);
        EXPECT_EQ(Put(key, false), nullptr);
    }
}
} // namespace
