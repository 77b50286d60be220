#include "battle/combat/movement/MovementServiceMediator.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/movement/MovementService.h"
#include "battle/entities/actor/Actor.h"
#include "core/time/Time.h"

REGISTER(MovementServiceMediator);

bool MovementServiceMediator::Contains(const MovementServiceBase& service) const
{
    return std::ranges::any_of(m_services, [&](const auto& running) { return running.get() == &service; });
}

void MovementServiceMediator::EndService(MovementServiceBase& service, bool success)
{
    if (service.IsEnd())
        return;
    m_releases.push_back(service.shared_from_this());
    service.End(success);
    MessageDispatcher::DispatchMessage(0, service.EntityID, TelegramMessage::Actor::MovementReached, success);
}

void MovementServiceMediator::UpdateInternal(MovementServiceBase& service, float deltaTime)
{
    if (service.IsEnd() || std::exchange(service.IsDirty, true))
        return;
    if (auto* timed = dynamic_cast<ITimeBased*>(&service))
        timed->Update(deltaTime);
    if (!service.IsValid())
        return EndService(service, false);
    service.UpdateSpeed();
    if (service.IsReached())
        return EndService(service, true);
    if (service.IsDynamic && !service.Start())
        EndService(service, false);
}

void MovementServiceMediator::OnFrame()
{
    // A callback may add services.
    for (size_t i = 0; i < m_services.size(); ++i)
        UpdateInternal(*m_services[i], Time::deltaTime());
    for (const auto& ended : m_releases) {
        ended->Release();
        std::erase(m_services, ended);
    }
    m_releases.clear();
}

void MovementServiceMediator::OnLateFrame()
{
    for (const auto& service : m_services)
        service->IsDirty = false;
}

// --- Nothing calls these yet ---

void MovementServiceMediator::Add(MovementServiceBase& service)
{
    m_services.push_back(service.shared_from_this());
    UpdateInternal(service, 0);
    if (service.IsEnd())
        std::erase(m_services, service.shared_from_this());
}

void MovementServiceMediator::Remove(const Actor* actor)
{
    if (!actor)
        return;
    const auto found = std::ranges::find_if(
        m_services, [&](const auto& service) { return service->EntityID == actor->entityID() && !service->IsEnd(); });
    if (found == m_services.end())
        return;
    m_releases.push_back(*found);
    (*found)->End(false);
}
