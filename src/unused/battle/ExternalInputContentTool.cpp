/*
 * Translates keyboard state into a horizontal stick value and into presses and releases of the
 * action buttons. Each query looks up the keys of a direction or of a button's state in the
 * mapping, then asks the input system about them.
 */
#include "unused/battle/ExternalInputContentTool.h"

#include "battle/ui/input/ExternalInputAdapters.h"
#include "battle/ui/input/InputController.h"
#include "battle/ui/input/UIActionButton.h"
#include "core/ids/controls.h"
#include "engine/system/Input.h"

#include <algorithm>

namespace {
bool IsAnyToolKey(const KeyMappingData_ContentTool::Keys& keys, bool (*isInState)(Key))
{
    // An unused slot holds None and must not count as a key.
    return std::ranges::any_of(keys, [&](KeyCode key) { return key != KeyCode::None && isInState(Key(key)); });
}
} // namespace

void ExternalInputContentTool::Initialize(InputController* controller)
{
    // A fresh mapping reads the stored keys again.
    m_keyMappingData = {};
    OnUpdateActionButtons(controller->Buttons());
}

void ExternalInputContentTool::OnUpdateActionButtons(std::span<const Ref<UIActionButton>> buttons)
{
    m_actionButtons.assign(buttons.begin(), buttons.end());
}

bool ExternalInputContentTool::IsHeld(std::string_view direction) const
{
    return IsAnyToolKey(m_keyMappingData.KeysOf(direction), Input::IsHeld);
}

bool ExternalInputContentTool::IsJoysticInput() const
{
    return IsHeld("Left") || IsHeld("Right");
}

Vec2 ExternalInputContentTool::GetJoysticValue() const
{
    // Left and right held together cancel to 0, while IsJoysticInput still reports input.
    return {float(IsHeld("Right") - IsHeld("Left")), 0};
}

void ExternalInputContentTool::CheckPressActionButtons()
{
    // A dirty button takes no press, but the release below does not look at that flag.
    for (UIActionButton* button : m_actionButtons)
        if (button && !button->isDirty && IsAnyToolKey(m_keyMappingData.KeysOfButton(button->state), Input::WentDown))
            button->OnPress(true);
}

void ExternalInputContentTool::CheckResetActionButtons()
{
    for (UIActionButton* button : m_actionButtons)
        if (button && IsAnyToolKey(m_keyMappingData.KeysOfButton(button->state), Input::WentUp))
            button->OnPress(false);
}
