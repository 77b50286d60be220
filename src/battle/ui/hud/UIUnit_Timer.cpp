#include "battle/ui/hud/UIUnit_Timer.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/managers/InGameManager.h"
#include "core/math/FloatCompare.h"

REGISTER(UIUnit_Timer);

void UIUnit_Timer::OnCreated()
{
    UIBase::OnCreated();
    m_getTime = [] { return InGameManager::View()->DuelGetRemainGameTime(); };
}

// The HUD may outlive the battle's manager, so the timer listens to the one that is there when it is shown.
void UIUnit_Timer::OnEnabled()
{
    const InGameManager* battle = InGameManager::View();
    if (m_battle.Get() != battle) {
        m_battle = battle;
        battle->InitTime.Add(this, [this] { InitTime(); });
        InitTime();
    }

    // The HUD is hidden between two rounds, and can be drawn again before its first OnFrame. Without this it would show
    // the old round's time.
    ShowSeconds(m_getTime());
}

void UIUnit_Timer::InitTime()
{
    m_sendGameEnd = false;
    m_lastSec = -1;
}

void UIUnit_Timer::UpdateText()
{
    const float remaining = m_getTime();
    if (remaining <= 0 && !std::exchange(m_sendGameEnd, true))
        MessageDispatcher::DispatchMessageToScene(0, TelegramMessage::Scene::TimeOver);
    ShowSeconds(remaining);
}

void UIUnit_Timer::ShowSeconds(float remaining)
{
    const int32_t seconds = std::max(ToInt32(remaining), 0);
    if (seconds == std::exchange(m_lastSec, seconds) || seconds >= 1000)
        return;
    m_txtTimerSecondText1->text = static_cast<char>('0' + seconds / 10 % 10);
    m_txtTimerSecondText2->text = static_cast<char>('0' + seconds % 10);
}
