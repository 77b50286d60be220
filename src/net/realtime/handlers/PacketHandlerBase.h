#pragma once
#include "net/realtime/responses.pb.h"
#include "net/realtime/servers/HandlerContainers.h"

// The base of the handlers through which screens hear the servers. A handler passes the part of a message to the
// callback that its owner has set. A callback that isn't set is skipped, and so is a message that lacks its part.
class PacketHandlerBase : public Net::IBasePacketHandler {
public:
    template <class... Part>
    using Callback = std::function<void(const Part&...)>;

protected:
    explicit PacketHandlerBase(SERVER_GROUP group) : m_group(group) {}

    // Replaces the content handler of this handler's server.
    void BecomeContentHandler();

    // These add the handler beside the content handler, and take it away again.
    void RegistHandler();
    void UnregistHandler();

    // The callback is taken by value, because it may clear itself.
    template <class Part>
    static void Pass(Callback<Part> callback, bool hasPart, const Part& part)
    {
        if (callback && hasPart)
            callback(part);
    }

    static void Pass(Callback<> callback)
    {
        if (callback)
            callback();
    }

    static bool IsPublicOpenRefused(const c2s::Response& response)
    {
        return response.sn_can_use_contents_result().result_type() == c2s::CANT_USE_PUBLIC_OPEN;
    }

private:
    const SERVER_GROUP m_group;
};
