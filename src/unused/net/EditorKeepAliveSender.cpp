/*
 * Sends the same keep-alive request about ten times a second from a background thread, until the
 * object is destroyed.
 */
#include "unused/net/EditorKeepAliveSender.h"

#include "engine/system/Clock.h"
#include "net/realtime/CNetworkManager.h"
#include "net/realtime/handlers/PacketHandlerBase.h"
#include "net/realtime/requests.pb.h"

#include <pthread.h>

EditorKeepAliveSender::EditorKeepAliveSender()
{
    c2s::Request keepAlive;
    keepAlive.set_type(c2s::KEEP_ALIVE);
    keepAlive.mutable_cq_keep_alive()->set_send_time(Clock::LocalTicks());
    const auto send = CNetworkManager::Instance()->DirectSender(SERVER_GROUP::GAME_SERVER);
    // The request and the sender are captured by value, so the thread uses no member. Destroying
    // the jthread requests the stop and joins, which may wait for the current sleep to end.
    m_thread = std::jthread([send, keepAlive](const std::stop_token& stop) {
        pthread_setname_np(pthread_self(), "LogicThread");
        while (!stop.stop_requested()) {
            send(keepAlive);
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
    });
}
