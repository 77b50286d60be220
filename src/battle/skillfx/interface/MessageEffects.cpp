#include "battle/skillfx/interface/MessageEffects.h"

#include "app/messages/MessageDispatcher.h"
#include "app/ui/UIManager.h"
#include "battle/entities/actor/Actor.h"
#include "engine/math/Random.h"

REGISTER(SkillEffectMessage);
REGISTER(SkillEffectSendTelegramMessage);

void SkillEffectMessage::StartEffect()
{
    if (UIManager::IsInstantiated() && !m_messageList.empty())
        m_chosen = Random::Show.Range(0, static_cast<int32_t>(m_messageList.size()));
}

void SkillEffectSendTelegramMessage::OnTemplateRead()
{
    if (const auto named = FromName<TelegramMessage::Graph>(m_messageString))
        m_message = *named;
    else if (!m_messageString.empty())
        Log::Warning("{} names the unknown message {}", object->name, m_messageString);
}

void SkillEffectSendTelegramMessage::StartEffect()
{
    if (m_toScene)
        MessageDispatcher::DispatchMessageToScene(0, m_message);
    else
        MessageDispatcher::DispatchMessageToCenter(Owner() ? Owner()->entityID() : 0, m_message, TelegramArgs(0));
}

// --- Nothing calls these yet ---

std::string_view SkillEffectMessage::ChosenMessage() const
{
    return m_chosen < 0 ? std::string_view() : m_messageList[m_chosen];
}
