#include "battle/ui/input/ExternalInputAdapters.h"

#include "core/diagnostics/NotBuilt.h"

void ExternalInputBluetoothJoystick::Initialize(InputController*)
{
    return NotBuilt("ExternalInputBluetoothJoystick::Initialize");
}

void ExternalInputBluetoothJoystick::OnUpdateActionButtons(std::span<const Ref<UIActionButton>>)
{
    return NotBuilt("ExternalInputBluetoothJoystick::OnUpdateActionButtons");
}

bool ExternalInputBluetoothJoystick::IsJoysticInput() const
{
    return NotBuilt("ExternalInputBluetoothJoystick::IsJoysticInput", false);
}

Vec2 ExternalInputBluetoothJoystick::GetJoysticValue() const
{
    return NotBuilt("ExternalInputBluetoothJoystick::GetJoysticValue", Vec2{});
}

void ExternalInputBluetoothJoystick::CheckPressActionButtons()
{
    return NotBuilt("ExternalInputBluetoothJoystick::CheckPressActionButtons");
}

void ExternalInputBluetoothJoystick::CheckResetActionButtons()
{
    return NotBuilt("ExternalInputBluetoothJoystick::CheckResetActionButtons");
}

void ExternalInputBluetoothJoystick::OnUpdate()
{
    return NotBuilt("ExternalInputBluetoothJoystick::OnUpdate");
}

void ExternalInputContentTool::Initialize(InputController*)
{
    return NotBuilt("ExternalInputContentTool::Initialize");
}

void ExternalInputContentTool::OnUpdateActionButtons(std::span<const Ref<UIActionButton>>)
{
    return NotBuilt("ExternalInputContentTool::OnUpdateActionButtons");
}

bool ExternalInputContentTool::IsJoysticInput() const
{
    return NotBuilt("ExternalInputContentTool::IsJoysticInput", false);
}

Vec2 ExternalInputContentTool::GetJoysticValue() const
{
    return NotBuilt("ExternalInputContentTool::GetJoysticValue", Vec2{});
}

void ExternalInputContentTool::CheckPressActionButtons()
{
    return NotBuilt("ExternalInputContentTool::CheckPressActionButtons");
}

void ExternalInputContentTool::CheckResetActionButtons()
{
    return NotBuilt("ExternalInputContentTool::CheckResetActionButtons");
}

void ExternalInputContentTool::OnUpdate()
{
    return NotBuilt("ExternalInputContentTool::OnUpdate");
}
