#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <algorithm>
#include <memory>
#include <vector>

namespace Net {
// A listener that a container can hold without owning it. Its registrations end with it.
class Listener {
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;
    virtual ~Listener() = default;

    std::weak_ptr<void> Life() const { return m_life; }

private:
    std::shared_ptr<void> m_life = std::make_shared<bool>();
};

// Sees every message of a connection, and picks the types that concern it.
struct IBasePacketHandler : virtual Listener {
    virtual void HandlePacket(const c2s::Response& response) = 0;
};

// Hears how a connection comes and goes.
struct IStateHandler : virtual Listener {
    virtual void OnDisconnected() {}

    virtual void OnConnected() {}

    virtual void OnFail() {}
};

// Calls its handlers in the order of registration. Additions and removals take effect with the next dispatch, but a
// handler that has been destroyed is never called.
template <class Handler>
class HandlerContainer {
public:
    // Null and a handler that is registered already are ignored.
    void AddCallback(Handler* handler)
    {
        std::erase_if(m_wanted, [](const Entry& entry) { return entry.life.expired(); });
        if (handler && std::ranges::find(m_wanted, handler, &Entry::handler) == m_wanted.end())
            m_wanted.push_back({handler, handler->Life()});
        m_hasChanged = true;
    }

    void RemoveCallback(const Handler* handler)
    {
        std::erase_if(m_wanted, [&](const Entry& entry) { return entry.handler == handler; });
        m_hasChanged = true;
    }

    template <class... Args>
    void Dispatch(void (Handler::*call)(const Args&...), const Args&... arguments)
    {
        if (std::exchange(m_hasChanged, false))
            m_handlers = m_wanted;
        for (size_t i = 0; i < m_handlers.size(); ++i)
            if (!m_handlers[i].life.expired())
                (m_handlers[i].handler->*call)(arguments...);
    }

private:
    struct Entry {
        Handler* handler;
        std::weak_ptr<void> life;
    };

    std::vector<Entry> m_handlers;
    std::vector<Entry> m_wanted;
    bool m_hasChanged = false;
};

using PacketHandlerContainer = HandlerContainer<IBasePacketHandler>;
using StateHandlerContainer = HandlerContainer<IStateHandler>;
} // namespace Net
