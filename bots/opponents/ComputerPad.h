#pragma once
#include "battle/ui/input/IExternalInput.h"
#include "bots/opponents/PlanPlayer.h"

#include <functional>
#include <vector>

namespace bots {
// A game pad in the computer's hands. It presses the buttons of the screen, so the fighter hears of nothing that a
// person couldn't do.
class ComputerPad : public IExternalInput {
public:
    // Says what to press in the next frame of the fight.
    using Choice = std::function<PadInput()>;

    explicit ComputerPad(Choice choose) : m_choose(std::move(choose)) {}

    void Initialize(InputController* controller) override;
    void OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons) override;
    bool IsJoysticInput() const override;
    Vec2 GetJoysticValue() const override;
    void CheckPressActionButtons() override;
    void CheckResetActionButtons() override;
    void OnUpdate() override;

private:
    Choice m_choose;
    std::vector<Ref<UIActionButton>> m_buttons;
    PadInput m_input;

    // The fight's frame for which the input was chosen.
    int32_t m_frame = -1;
};
} // namespace bots
