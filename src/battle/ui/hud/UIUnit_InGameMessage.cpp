#include "battle/ui/hud/UIUnit_InGameMessage.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Tween.h"

REGISTER(UIUnit_InGameMessage);

void UIUnit_InGameMessage::Initialize()
{
    UIBase::Initialize();
    if (m_tweenMessage)
        m_tweenMessage->ToEnd();
    Hide();
}

void UIUnit_InGameMessage::Show(std::string message, float duration)
{
    Hide();
    SetActive(true);
    if (message.empty())
        return;
    m_txtMessage->text = std::move(message);
    if (!m_tweenMessage)
        return;
    m_tweenMessage->SetEnabled(duration != Forever);
    if (duration == Forever) {
        m_tweenMessage->object->GetOrAdd<CanvasGroup>()->alpha = 1;
        return;
    }
    m_tweenMessage->duration = duration;
    m_tweenMessage->ToStart();
    m_tweenMessage->Play();

    // The HUD may be off when the time is up, as it is between two rounds.
    m_change = After(duration, [this] { SetActive(false); });
}

void UIUnit_InGameMessage::ShowLate(std::string message, float duration)
{
    constexpr double Delay = 0.5; // seconds
    Hide();
    m_change = After(Delay, [this, message = std::move(message), duration] { Show(message, duration); });
}

void UIUnit_InGameMessage::Hide()
{
    m_change.Stop();
    SetActive(false);
}
