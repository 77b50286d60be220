#include "lobby/frame/NewMarkManager.h"

#include "app/messages/MessageDispatcher.h"
#include "core/ids/lobby.h"
#include "economy/controllers/ControllerItemManager.h"
#include "lobby/events/EventPageManager.h"

void NewMarkManager::Register(NewMarkUIType type, bool value)
{
    m_newMarkState[type] = value;
    UpdateNewMarkMessage();
}

void NewMarkManager::UpdateNewMarkMessage()
{
    MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::UIUpdate_NewMark);
}

bool NewMarkManager::GetNewMarkState(NewMarkUIType type, int32_t index) const
{
    if (type == NewMarkUIType::EachBattlePass)
        return EventPageManager::Instance()->IsBattlePassNewMark(index);
    if (type == NewMarkUIType::EachAttendance)
        return EventPageManager::Instance()->IsAttendanceNewMark(index);
    if (type == NewMarkUIType::ControllerItem && ControllerItemManager::Instance()->HasStatPoints())
        return true;
    const auto found = m_newMarkState.find(type);
    return found != m_newMarkState.end() && found->second;
}
