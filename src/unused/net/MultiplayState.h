#pragma once
#include "app/messages/Telegram.h"
#include "core/patterns/StateMachine.h"
#include "net/realtime/CNetworkManager.h"

namespace Multiplay {
// Hears that the connection to the game server has come back.
template <class T>
class IMultiplayReconnect {
public:
    virtual ~IMultiplayReconnect() = default;

    virtual void ReConnected(T&) {}
};

// The base of states that follow the connection to the game server.
template <class T>
class MultiplayState : public StateBase<T>, public IMultiplayReconnect<T> {
public:
    static CNetworkManager* Network() { return CNetworkManager::Instance(); }

    // Consumes the messages of connecting and disconnecting, but not that of reconnecting.
    bool OnMessage(T& owner, const Telegram& telegram) override
    {
        switch (telegram.message.As<TelegramMessage::UI>()) {
        case TelegramMessage::UI::GameServerConnected: Connected(owner); return true;
        case TelegramMessage::UI::GameServerDisconnected: Disconnected(owner); return true;
        case TelegramMessage::UI::ReconnectComplete: this->ReConnected(owner); break;
        default: break;
        }
        return StateBase<T>::OnMessage(owner, telegram);
    }

protected:
    virtual void Connected(T&) {}

    virtual void Disconnected(T&) {}

    bool m_useReconnect = true;
};
} // namespace Multiplay
