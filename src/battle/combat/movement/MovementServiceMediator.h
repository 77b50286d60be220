#pragma once
#include "battle/Fwd.h"
#include "core/patterns/ComponentSingleton.h"

#include <memory>

// Updates the running movement services once per rendered frame, ends them, and gives them back to their pools.
class MovementServiceMediator : public ComponentSingleton<MovementServiceMediator> {
public:
    // Also updates the service, which may end it. Nothing calls this yet.
    void Add(MovementServiceBase& service);

    bool Contains(const MovementServiceBase& service) const;

    // Calls the service's callback and tells its owner. Does nothing for a service that has ended.
    void EndService(MovementServiceBase& service, bool success);

    void OnFrame() override;
    void OnLateFrame() override;

    // Ends the actor's first running service as failed, without telling the actor. Nothing calls this yet.
    void Remove(const Actor* actor);

    // Nothing calls this yet.
    void ForceEnd(MovementServiceBase& service, bool success) { EndService(service, success); }

    FIELDS_OF(MovementServiceMediator, Component)

private:
    using Services = std::vector<std::shared_ptr<MovementServiceBase>>;

    void UpdateInternal(MovementServiceBase& service, float deltaTime);

    Services m_services;

    // The services that have ended and wait for their release.
    Services m_releases;
};
