#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/messages/Telegram.h"

#include <unordered_map>
#include <vector>

// The registry of who observes which message. It keeps no observer alive, and survives a restart of the game.
class TelegramCenter {
public:
    static TelegramCenter* Instance();
    static bool IsInstantiated();

    // An observer that is added twice for one message is called once.
    void AddObserver(IHandleMessage* observer, MessageId message);

    void RemoveObserver(const IHandleMessage* observer, MessageId message);

    // Removes the observer from every message.
    void RemoveObserver(const IHandleMessage* observer);

    // Calls, in the order of registration, those who observed the message when the call began and still exist.
    // An observer's exception reaches the caller.
    void HandleMessage(const Telegram& telegram);

private:
    using Observers = std::vector<std::weak_ptr<IHandleMessage>>;

    std::unordered_map<int32_t, Observers> m_observers;
};
