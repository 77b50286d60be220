#include "app/widgets/UIHoldButton.h"

#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"

REGISTER(UIHoldButton);

void UIHoldButton::OnPointerDown(const PointerEvent&)
{
    m_isPressed = true;
    m_pressPlace = transform->Position();
    m_checkDelayTime = DelayTime;
    m_lastPressTime = Clock::UnscaledTime();
}

void UIHoldButton::OnFrame()
{
    // A button that moves is in a list, which the finger has gone on to scroll.
    m_isPressed = m_isPressed && transform->Position() == m_pressPlace;
    if (!m_isPressed || Clock::UnscaledTime() <= m_lastPressTime + m_checkDelayTime)
        return;
    if (IsDelayDecrease && MinDelayTime < m_checkDelayTime)
        m_checkDelayTime = std::max(m_checkDelayTime - DecreaseTime, MinDelayTime);
    m_lastPressTime = Clock::UnscaledTime();
    if (IsLongPressAction) {
        m_isPressed = false;
        m_onLongPress.Raise();
    } else if (Button* button = m_button ? m_button : object->Get<Button>()) {
        button->Press();
    }
}
