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
    };

    CVoriRidEventManager();
    ~CVoriRidEventManager();

    void enqueue_network_event(ConnectionEvent event);
    void enqueue_network_message(std::unique_ptr<c2s::Response> response);

    // Each returns nothing when its queue is empty.
    std::optional<ConnectionEvent> dequeue_network_event();
    std::optional<Message> dequeue_network_message();

private:
    std::mutex cs_event;
    std::deque<ConnectionEvent> network_events;
    std::deque<Message> network_message_events;
};
} // namespace VoriRidEngine
