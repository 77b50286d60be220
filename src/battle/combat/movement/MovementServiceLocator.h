#pragma once
#include "battle/combat/movement/MovementService.h"
#include "core/patterns/Singleton.h"

#include <map>
#include <memory>
#include <typeindex>

// Hands out movement services from one pool for each kind. The Get functions with arguments also start the service's
// updates; its callback may run before they return.
class MovementServiceLocator : public Singleton<MovementServiceLocator> {
public:
    using Callback = MovementServiceBase::ServiceEndCallback;

    // A new pool starts with this many services.
    static constexpr int32_t AllocCount = 4;

    // Forgets all pools. Running services go on.
    void Release() { m_pools.clear(); }

    // Nothing calls these yet, so no service is ever handed out.

    // Drops the service when its kind has no pool.
    void Return(MovementServiceBase& service);

    template <class Service>
    std::shared_ptr<Service> Get()
    {
        const auto create = []() -> Shared { return std::make_shared<Service>(); };
        return std::static_pointer_cast<Service>(Pop(typeid(Service), create));
    }

    std::shared_ptr<MovementServiceDestination> GetDestination(Actor* owner, Vec3 target, float distance,
                                                               Callback endCallback);
    std::shared_ptr<MovementServiceDuration> GetDuration(Actor* owner, Vec3 direction, float duration, float distance,
                                                         Callback endCallback);
    std::shared_ptr<MovementServiceEntity> GetEntity(Actor* owner, Actor* target, float distance,
                                                     bool failChangedTarget, Callback endCallback);
    std::shared_ptr<MovementServiceSkillRange> GetSkillRange(Actor* owner, Actor* target, float skillMaxRange,
                                                             float distance, Callback endCallback);

private:
    using Shared = std::shared_ptr<MovementServiceBase>;

    Shared Pop(std::type_index kind, Shared (*create)());

    // The free services of each kind.
    std::map<std::type_index, std::vector<Shared>> m_pools;
};
