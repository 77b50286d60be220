#pragma once
#include "net/realtime/RealtimeFwd.h"

#include <atomic>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>

namespace VoriRidEngine {
// Carries connection events and received messages from the socket thread to the main thread.
class CVoriRidEventManager {
public:
    struct ConnectionEvent {
        NETWORK_EVENT status;

        // Counts the service's connects, so that a late report of an old socket can't close a new one.
        int32_t connection;
    };

    struct Message {
        std::unique_ptr<c2s::Response> response;

        // By `Clock::RealTime`. The main thread may take the message a long frame later.
        double arrivedAt;

        // How many connection events had ever been queued when the message arrived.
        int64_t earlierEvents;

        // Like that of an event, so that nobody takes it for a message of the next connection.
        int32_t connection;
    };

    CVoriRidEventManager();
    ~CVoriRidEventManager();

    void enqueue_network_event(ConnectionEvent event);
    void enqueue_network_message(std::unique_ptr<c2s::Response> response, int32_t connection);

    // Returns nothing when no event is queued.
    std::optional<ConnectionEvent> dequeue_network_event();

    // Returns nothing when no message is queued, or when an event that came before the next message is still queued.
    // Otherwise a login could be answered before the main thread knows of the connection.
    std::optional<Message> dequeue_network_message();

private:
    std::mutex cs_event;
    std::deque<ConnectionEvent> network_events;
    std::deque<Message> network_message_events;

    // Counts those that have been taken, too.
    int64_t m_eventCount = 0;
};
} // namespace VoriRidEngine
