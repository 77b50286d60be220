#include "battle/entities/base/BaseEntity.h"

#include "core/scene/ToolsModels.h"
#include "engine/base/Reset.h"
#include "engine/physics/Physics.h"

#include <algorithm>

REGISTER(BaseEntity);

// All living entities, in the order of their creation.
static std::vector<Ref<BaseEntity>> s_entities;

static const bool s_resetsEntities = OnReset([] { std::erase(s_entities, nullptr); });

template <class T, class PositionOf>
static Vec3 MeanPosition(std::span<const Ref<T>> items, PositionOf positionOf)
{
    Vec3 sum;
    int32_t count = 0;
    for (const T* item : items) {
        if (!item)
            continue;
        sum = sum + (item->*positionOf)();
        ++count;
    }
    return count > 0 ? sum / static_cast<float>(count) : Vec3{};
}

BaseEntity* BaseEntity::Find(int64_t id)
{
    for (BaseEntity* entity : s_entities)
        if (entity && entity->entityID() == id)
            return entity;
    return nullptr;
}

Vec3 BaseEntity::GetCenterPosition(std::span<const Ref<BaseEntity>> entities)
{
    return MeanPosition(entities, &BaseEntity::position);
}

Vec3 BaseEntity::GetCenterPosition(std::span<const Ref<const Transform>> transforms)
{
    return MeanPosition(transforms, &Transform::Position);
}

Vec3 BaseEntity::GetCenterPosition(const BaseEntity* firstEntity, const BaseEntity* secondEntity)
{
    if (firstEntity && secondEntity)
        return (firstEntity->position() + secondEntity->position()) * 0.5f;
    const BaseEntity* only = firstEntity ? firstEntity : secondEntity;
    return only ? only->position() : Vec3{};
}

void BaseEntity::Initialize(int32_t)
{
    if (!m_initializer)
        return;
    m_initializer->SetTag(this);
    m_initializer->SetMovement(this);
    m_initializer->SetInputController(this);
    m_initializer->SetAudio(this);
    m_initializer->SetPelvis(this);
    m_initializer->SetCollider(this);
    m_initializer->SetAnimation(this);
    m_initializer->SetBattle(this);
    m_initializer->SetAI(this);
    m_initializer->SetFSM(this);
    m_initializer->SetStat(this);
    m_initializer->SetRenderer(this);
    m_initializer->SetEnemyLayers(this);
    m_initializer->SetTimer(this);
    m_initializer->SetAnimationEffectController(this);
    m_initializer->SetTraits(this);
}

Vec3 BaseEntity::position() const
{
    return transform->Position();
}

Quat BaseEntity::rotation() const
{
    return transform->Rotation();
}

void BaseEntity::SetBoundRadius(float value)
{
    m_boundRadius = value;
    m_constraintRadius = value / 3 * 2;
}

const std::vector<Ref<BaseEntity>>& BaseEntity::GetNeighborEntitiesInGroup(float radius)
{
    static Physics::Found colliders;
    Physics::OverlapSphere(position(), radius, AllLayers, colliders);
    neighbors.clear();
    for (Collider* collider : colliders) {
        BaseEntity* other = Ombrine::Tools::FindInParents<BaseEntity>(collider->transform);
        if (other && other != this && other->groupID() == groupID())
            neighbors.push_back(other);
    }
    return neighbors;
}

void BaseEntity::OnAttached()
{
    object = Component::object;
    transform = Component::transform;
}

void BaseEntity::OnCreated()
{
    if (std::find(s_entities.begin(), s_entities.end(), this) == s_entities.end())
        s_entities.push_back(this);
}

void BaseEntity::OnDestroyed()
{
    std::erase(s_entities, this);
}
