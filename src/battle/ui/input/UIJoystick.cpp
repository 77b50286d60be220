#include "battle/ui/input/UIJoystick.h"

#include "core/ids/controls.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"

#include <cmath>

REGISTER(UIJoystick);

Vec3 UIJoystick::JoyPadPos() const
{
    return (m_Joypad ? m_Joypad->transform : transform)->Position();
}

bool UIJoystick::IsInput(float limitX, float limitY) const
{
    return std::abs(padPosition.x) > limitX || std::abs(padPosition.y) > limitY;
}

void UIJoystick::OnPointerDown(const PointerEvent&)
{
    Reset();
    const Vec3 center = JoyPadPos();
    padPosition = {center.x, center.y};
}

void UIJoystick::OnPointerUp(const PointerEvent&)
{
    Reset();
}

void UIJoystick::OnDrag(const PointerEvent& event)
{
    const Vec3 center = JoyPadPos();
    Vec2 offset = DirJoggle + event.delta * m_dragSpeed;
    if (m_dragType == JoystickDragType::Vertical)
        offset.x = 0;
    if (m_dragType == JoystickDragType::Holizontal)
        offset.y = 0;
    const float distance = std::sqrt(offset.x * offset.x + offset.y * offset.y);
    if (distance > m_maxDistance)
        offset = distance > 0.00001f ? offset * (m_maxDistance / distance) : Vec2();

    DirJoggle = offset;
    padPosition = {center.x + offset.x, center.y + offset.y};
    if (m_Joggle)
        m_Joggle->transform->SetPosition({padPosition.x, padPosition.y, center.z});
}

void UIJoystick::Reset()
{
    padPosition = {};
    DirJoggle = {};
    if (m_Joggle)
        m_Joggle->position = {};
}

void UIJoystick::OnPress(bool pressed)
{
    if (!pressed)
        Reset();
}
