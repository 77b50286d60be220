#include "battle/combat/movement/MovementService.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/movement/MovementServiceLocator.h"
#include "battle/combat/movement/MovementServiceMediator.h"
#include "battle/entities/actor/Actor.h"
#include "core/math/ToolsSpace.h"
#include "engine/base/Assert.h"
#include "engine/physics/Physics.h"

static bool SendTowards(Movement& movement, Vec3 goal)
{
    const Vec3 way = goal - movement.position();
    return !Physics::Raycast(movement.position(), way, Length(way), movement.wallLayer()) &&
           movement.SetDestination(goal);
}

bool MovementServiceBase::Start()
{
    MovementServiceMediator* mediator = MovementServiceMediator::Instance();
    if (m_owner && m_owner->movement) {
        m_owner->LookAtTarget();
        if (SendTowards(*m_owner->movement, FinalDestination()))
            return mediator->Contains(*this);
    }
    mediator->EndService(*this, false);
    return false;
}

// Animators change their state without blending, so the speed changes at once too.
void MovementServiceBase::UpdateSpeed()
{
    if (UseBackStepSpeed && m_owner && m_owner->animationDriver && m_owner->movement)
        m_owner->movement->SetSpeed(m_owner->IsBackMoving() ? BackwardSpeed : ForawrdSpeed);
}

// --- Nothing calls these yet ---

// No service is ever handed out.

void MovementServiceBase::Init(Actor* actor, float distance, ServiceEndCallback endCallback)
{
    ASSERT(!weak_from_this().expired(), "get movement services from the MovementServiceLocator");
    m_owner = actor;
    m_distance = distance;
    m_callback = std::move(endCallback);
    m_isEnd = false;
    EntityID = actor ? actor->entityID() : 0;
    Offset = {};
    IsDynamic = false;
    IsDirty = false;
    UseBackStepSpeed = true;
    ForawrdSpeed = actor ? actor->RunSpeed() : 0;
    BackwardSpeed = actor ? actor->WalkSpeed() : 0;
    MovementServiceMediator::Instance()->Add(*this);
}

bool MovementServiceBase::IsReached() const
{
    return m_owner && Ombrine::Tools::IsNearInPlane(m_owner->position(), FinalDestination(), m_distance);
}

void MovementServiceBase::End(bool success)
{
    if (m_isEnd)
        return;
    m_isEnd = true;
    IsDirty = true;
    if (const ServiceEndCallback callback = std::exchange(m_callback, nullptr))
        callback(success);
}

void MovementServiceBase::Release()
{
    if (m_owner && m_owner->movement)
        m_owner->movement->ClearDestination();
    m_owner = nullptr;
    MovementServiceLocator::Instance()->Return(*this);
}

void MovementServiceDestination::Set(Actor* owner, Vec3 target, float distance, ServiceEndCallback endCallback)
{
    m_targetPosition = target;
    Init(owner, distance, std::move(endCallback));
}

void MovementServiceDuration::Set(Actor* owner, Vec3 direction, float duration, float distance,
                                  ServiceEndCallback endCallback)
{
    m_direction = Normalize(direction);
    m_duration = duration;
    Init(owner, distance, std::move(endCallback));
}

Vec3 MovementServiceDuration::GetDestination() const
{
    return m_owner ? m_owner->position() + m_direction : Vec3{};
}

void MovementServiceEntity::Set(Actor* owner, Actor* target, float distance, bool failChangedTarget,
                                ServiceEndCallback endCallback)
{
    m_target = target;
    m_isFailChangedTarget = failChangedTarget;
    Init(owner, distance, std::move(endCallback));
}

Vec3 MovementServiceEntity::GetDestination() const
{
    return m_owner && m_target ? m_target->position() : Vec3{};
}

bool MovementServiceEntity::IsValid() const
{
    return m_owner && m_target && (!m_isFailChangedTarget || m_owner->Target() == m_target);
}

void MovementServiceEntity::Release()
{
    m_target = nullptr;
    MovementServiceBase::Release();
}

void MovementServiceSkillRange::Set(Actor* owner, Actor* target, float skillMaxRange, float distance,
                                    ServiceEndCallback endCallback)
{
    m_target = target;
    m_skillMaxRange = skillMaxRange;
    Init(owner, distance, std::move(endCallback));
}

// How far the centre of an actor's capsule or box lies in front of the actor.
static float ColliderLead(Actor& actor)
{
    const Collider* body = actor.ActorCollider();
    return body && !dynamic_cast<const SphereCollider*>(body) ? body->center.z : 0;
}

Vec3 MovementServiceSkillRange::GetDestination() const
{
    if (!m_owner || !m_target)
        return {};
    const Vec3 own = m_owner->position();
    const Vec3 target = m_target->position();
    const float side = target.x - own.x > 0 ? 1 : -1;
    const float reach =
        ColliderLead(*m_target) + (m_target->boundRadius() + (m_skillMaxRange + m_owner->boundRadius()));
    const Vec3 inFront{target.x - side * reach, 0, target.z};
    const LayerMask walls = m_owner->movement ? m_owner->movement->wallLayer() : 0;
    return Physics::Raycast(target, inFront - own, reach, walls) ? Vec3{target.x + side * reach, 0, target.z} : inFront;
}

bool MovementServiceSkillRange::IsReached() const
{
    if (!m_owner || !m_target)
        return true;
    const Vec3 own = m_owner->position();
    const Vec3 target = m_target->position();
    const Vec3 goal = FinalDestination();
    const bool isInRange =
        SquaredLength(goal - target) > SquaredLength(own - target) && std::abs(own.z - target.z) < 0.5f;
    const float distance = isInRange ? 0 : Length(goal - own);
    return std::floor(distance * 10) * 0.1f <= m_distance;
}

void MovementServiceSkillRange::Release()
{
    m_target = nullptr;
    MovementServiceBase::Release();
}
