#include "bots/opponents/ComputerPad.h"

#include "battle/netcode/loop/NetCodeManager.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"

namespace bots {
void ComputerPad::Initialize(InputController* controller)
{
    OnUpdateActionButtons(controller->Buttons());
}

void ComputerPad::OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons)
{
    m_buttons.assign(buttons.begin(), buttons.end());
}

bool ComputerPad::IsJoysticInput() const
{
    return m_input.stick != 0;
}

Vec2 ComputerPad::GetJoysticValue() const
{
    return {m_input.stick, 0};
}

void ComputerPad::CheckPressActionButtons()
{
    for (UIActionButton* button : m_buttons)
        if (button && button->state == m_input.action && !button->IsLock && !button->Pressed())
            button->OnPress(true);
}

void ComputerPad::CheckResetActionButtons()
{
    for (UIActionButton* button : m_buttons)
        if (button && button->state != m_input.action && button->Pressed())
            button->OnPress(false);
}

// The fight asks several times in a frame.
void ComputerPad::OnUpdate()
{
    const int32_t frame = NetCodeManager::GetService()->m_currentFrame;
    if (std::exchange(m_frame, frame) != frame)
        m_input = m_choose();
}
} // namespace bots
