#pragma once
#include "app/messages/MessageDispatcher.h"
#include "core/patterns/ComponentSingleton.h"

// The object on which delayed telegrams wait. They are lost when it is destroyed.
class MessengerTimer : public ComponentSingleton<MessengerTimer> {
public:
    template <class Payload>
    void AddDelayedMessage(int64_t sender, int64_t receiver, MessageId message, Payload data, float seconds)
    {
        StartRoutine(DeliverLater(MessageDispatcher::DispatchMessage, {sender, receiver, message, data}, seconds));
    }

    template <class Payload>
    void AddDelayedMessageToScene(int64_t sender, MessageId message, Payload data, float seconds)
    {
        StartRoutine(DeliverLater(MessageDispatcher::DispatchMessageToScene, {sender, 0, message, data}, seconds));
    }

private:
    static Routine DeliverLater(void (*deliver)(const Telegram&), Telegram telegram, float seconds)
    {
        co_await Seconds(seconds);
        deliver(telegram);
    }
};
