#include "battle/combat/movement/MovementServiceLocator.h"

// --- Nothing calls these yet ---

MovementServiceLocator::Shared MovementServiceLocator::Pop(std::type_index kind, Shared (*create)())
{
    const auto [entry, isNew] = m_pools.try_emplace(kind);
    std::vector<Shared>& pool = entry->second;
    if (isNew)
        std::generate_n(std::back_inserter(pool), AllocCount, create);
    if (pool.empty())
        return create();
    Shared service = std::move(pool.back());
    pool.pop_back();
    return service;
}

void MovementServiceLocator::Return(MovementServiceBase& service)
{
    if (const auto pool = m_pools.find(typeid(service)); pool != m_pools.end())
        pool->second.push_back(service.shared_from_this());
}

std::shared_ptr<MovementServiceDestination> MovementServiceLocator::GetDestination(Actor* owner, Vec3 target,
                                                                                   float distance, Callback endCallback)
{
    auto service = Get<MovementServiceDestination>();
    service->Set(owner, target, distance, std::move(endCallback));
    return service;
}

std::shared_ptr<MovementServiceDuration> MovementServiceLocator::GetDuration(Actor* owner, Vec3 direction,
                                                                             float duration, float distance,
                                                                             Callback endCallback)
{
    auto service = Get<MovementServiceDuration>();
    service->Set(owner, direction, duration, distance, std::move(endCallback));
    return service;
}

std::shared_ptr<MovementServiceEntity> MovementServiceLocator::GetEntity(Actor* owner, Actor* target, float distance,
                                                                         bool failChangedTarget, Callback endCallback)
{
    auto service = Get<MovementServiceEntity>();
    service->Set(owner, target, distance, failChangedTarget, std::move(endCallback));
    return service;
}

std::shared_ptr<MovementServiceSkillRange> MovementServiceLocator::GetSkillRange(Actor* owner, Actor* target,
                                                                                 float skillMaxRange, float distance,
                                                                                 Callback endCallback)
{
    auto service = Get<MovementServiceSkillRange>();
    service->Set(owner, target, skillMaxRange, distance, std::move(endCallback));
    return service;
}
