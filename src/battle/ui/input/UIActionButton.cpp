#include "battle/ui/input/UIActionButton.h"

#include "core/math/FloatCompare.h"
#include "core/time/Time.h"

REGISTER(UIActionButton);
REGISTER(UIComboButton);

void UIActionButton::SetLock(bool isLock)
{
    IsLock = isLock;
    if (!isLock)
        return;
    isDirty = false;
    m_pressed = false;
}

void UIActionButton::OnPress(bool pressed)
{
    if (IsLock || pressed == m_pressed)
        return;
    m_pressed = pressed;
    if (!pressed)
        isDirty = false;
}

void UIComboButton::OnFrame()
{
    constexpr float pressLength = 0.1f; // seconds
    if (!m_pressed)
        return;
    m_appendTime += Time::deltaTime();
    if (FloatCompare::LessThan(m_appendTime, pressLength))
        return;
    OnPress(false);
    m_appendTime = 0;
}
