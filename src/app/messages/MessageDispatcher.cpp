#include "app/messages/MessageDispatcher.h"

#include "app/messages/MessengerTimer.h"
#include "app/messages/TelegramCenter.h"
#include "app/scenes/SceneBase.h"
#include "app/scenes/SceneManager.h"
#include "battle/entities/base/BaseEntity.h"
#include "engine/base/Assert.h"

void MessageDispatcher::DispatchMessage(const Telegram& telegram)
{
    if (BaseEntity* receiver = BaseEntity::Find(telegram.reciever))
        receiver->HandleMessage(telegram);
}

void MessageDispatcher::DispatchMessageToScene(const Telegram& telegram)
{
    ASSERT(IsMainThread(), "the receiver runs inside this call: hand it over with World::Post");
    if (SceneBase* scene = SceneManager::currentScene())
        scene->ProcessMessage(telegram);
}

void MessageDispatcher::DispatchMessageToCenter(const Telegram& telegram)
{
    ASSERT(IsMainThread(), "the receivers run inside this call: hand it over with World::Post");
    TelegramCenter::Instance()->HandleMessage(telegram);
}

void MessageDispatcher::DispatchDelayedMessageToScene(int64_t sender, MessageId message, Ref<Component> data,
                                                      float seconds)
{
    MessengerTimer::Instance()->AddDelayedMessageToScene(sender, message, data, seconds);
}

void MessageDispatcher::DispatchDelayedMessageToScene(int64_t sender, MessageId message, int32_t data, float seconds)
{
    MessengerTimer::Instance()->AddDelayedMessageToScene(sender, message, data, seconds);
}

// --- Nothing calls these yet ---

void MessageDispatcher::DispatchDelayedMessage(int64_t sender, int64_t receiver, MessageId message, Ref<Component> data,
                                               float seconds)
{
    MessengerTimer::Instance()->AddDelayedMessage(sender, receiver, message, data, seconds);
}

void MessageDispatcher::DispatchDelayedMessage(int64_t sender, int64_t receiver, MessageId message, int32_t data,
                                               float seconds)
{
    MessengerTimer::Instance()->AddDelayedMessage(sender, receiver, message, data, seconds);
}
