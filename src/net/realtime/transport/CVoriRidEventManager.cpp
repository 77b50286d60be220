#include "net/realtime/transport/CVoriRidEventManager.h"

#include "engine/system/Clock.h"
#include "net/realtime/responses.pb.h"

namespace VoriRidEngine {
CVoriRidEventManager::CVoriRidEventManager() = default;
CVoriRidEventManager::~CVoriRidEventManager() = default;

void CVoriRidEventManager::enqueue_network_event(ConnectionEvent event)
{
    const std::lock_guard lock(cs_event);
    network_events.push_back(event);
    ++m_eventCount;
}

void CVoriRidEventManager::enqueue_network_message(std::unique_ptr<c2s::Response> response, int32_t connection)
{
    const std::lock_guard lock(cs_event);
    network_message_events.push_back({std::move(response), Clock::RealTime(), m_eventCount, connection});
}

std::optional<CVoriRidEventManager::ConnectionEvent> CVoriRidEventManager::dequeue_network_event()
{
    const std::lock_guard lock(cs_event);
    if (network_events.empty())
        return std::nullopt;
    const ConnectionEvent event = network_events.front();
    network_events.pop_front();
    return event;
}

std::optional<CVoriRidEventManager::Message> CVoriRidEventManager::dequeue_network_message()
{
    const std::lock_guard lock(cs_event);
    const int64_t takenEvents = m_eventCount - static_cast<int64_t>(network_events.size());
    if (network_message_events.empty() || network_message_events.front().earlierEvents > takenEvents)
        return std::nullopt;
    Message message = std::move(network_message_events.front());
    network_message_events.pop_front();
    return message;
}
} // namespace VoriRidEngine
