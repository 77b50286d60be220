#pragma once
#include "app/messages/Telegram.h"

// Sends a telegram to one battle entity, to the current scene, or to the observers of its message. Delivery happens
// inside the call, on the main thread. A telegram that nobody receives is dropped silently.
//
// The short forms take at most one payload, which goes into the telegram's field of its type.
struct MessageDispatcher {
    static void DispatchMessage(const Telegram& telegram);
    static void DispatchMessageToScene(const Telegram& telegram);
    static void DispatchMessageToCenter(const Telegram& telegram);

    template <class... Payload>
    static void DispatchMessage(int64_t sender, int64_t receiver, MessageId message, Payload&&... payload)
    {
        DispatchMessage(Telegram(sender, receiver, message, std::forward<Payload>(payload)...));
    }

    template <class... Payload>
    static void DispatchMessageToScene(int64_t sender, MessageId message, Payload&&... payload)
    {
        DispatchMessageToScene(Telegram(sender, 0, message, std::forward<Payload>(payload)...));
    }

    template <class... Payload>
    static void DispatchMessageToCenter(int64_t sender, MessageId message, Payload&&... payload)
    {
        DispatchMessageToCenter(Telegram(sender, 0, message, std::forward<Payload>(payload)...));
    }

    // The delayed forms wait in scaled time, and deliver to the entity or scene that is there afterwards. Only a
    // restart of the game cancels them.
    static void DispatchDelayedMessageToScene(int64_t sender, MessageId message, Ref<Component> data, float seconds);
    static void DispatchDelayedMessageToScene(int64_t sender, MessageId message, int32_t data, float seconds);

    // Nothing calls these yet.
    static void DispatchDelayedMessage(int64_t sender, int64_t receiver, MessageId message, Ref<Component> data,
                                       float seconds);
    static void DispatchDelayedMessage(int64_t sender, int64_t receiver, MessageId message, int32_t data,
                                       float seconds);
};
