#include "battle/skillfx/cutscene/items/SimpleGlobalEvents.h"

#include "app/messages/MessageDispatcher.h"
#include "app/ui/UIBase.h"
#include "battle/skillfx/cutscene/SimpleCutscene.h"

REGISTER(SimpleEventItem);
REGISTER(SimplePause);
REGISTER(SimpleSeek);
REGISTER(SimpleSkipItem);

void SimpleEventItem::Trigger()
{
    if (m_useBroadcast) {
        if (UIBase* screen = object->FindAbove<UIBase>())
            screen->object->Broadcast(m_eventArgs);
    } else if (m_eventDispatchType == EventDispatchType::ToCenter) {
        MessageDispatcher::DispatchMessageToCenter(0, m_eventType, m_eventArgs);
    } else {
        MessageDispatcher::DispatchMessageToScene(0, m_eventType, m_eventArgs);
    }
}

void SimplePause::Trigger()
{
    Cutscene* cutscene = Owner();
    if (!cutscene)
        return;
    cutscene->Pause();
    if (cutscene->state == Cutscene::State::Paused)
        SimpleEventItem::Trigger();
}

void SimpleSeek::Trigger()
{
    SimpleCutscene* cutscene = object->FindAbove<SimpleCutscene>();
    if (cutscene && (cutscene->state == Cutscene::State::Playing || cutscene->state == Cutscene::State::Previewing)) {
        if (m_revertAll)
            cutscene->SetRunningTime(GetJumpTime());
        else
            cutscene->SetNextRunningTime(GetJumpTime());
    }
    MessageDispatcher::DispatchMessageToScene(0, m_eventType, m_eventArgs);
}
