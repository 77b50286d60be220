#pragma once
#include "battle/ui/input/IExternalInput.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "tests/battle/support/ScriptedFight.h"

// The controls of a fighter in the hands of a test. What is held goes the way of a player's input, with its delay.
class HeldPad {
public:
    explicit HeldPad(Character& fighter)
    {
        auto stick = std::make_unique<Stick>();
        m_stick = stick.get();
        m_button = SceneObject::Create("Button")->Add<UIActionButton>();
        fighter.inputController->SetUIButtons({&m_button, 1});
        fighter.inputController->SetExternalInput(std::move(stick));
    }

    // The stick's tilt and its vertical part never reach the other client.
    void Hold(const PadInput& input)
    {
        m_stick->value = {input.stick * 0.6f, 0.3f};
        m_button->state = input.action;
        m_button->OnPress(input.action != AnimationState::None);
    }

private:
    struct Stick : IExternalInput {
        void Initialize(InputController*) override {}

        void OnUpdateActionButtons(std::span<const Ref<UIActionButton>>) override {}

        bool IsJoysticInput() const override { return true; }

        Vec2 GetJoysticValue() const override { return value; }

        void CheckPressActionButtons() override {}

        void CheckResetActionButtons() override {}

        void OnUpdate() override {}

        Vec2 value;
    };

    Stick* m_stick = nullptr;
    Ref<UIActionButton> m_button;
};
