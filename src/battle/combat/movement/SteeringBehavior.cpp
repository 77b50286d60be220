#include "battle/combat/movement/SteeringBehavior.h"

#include "battle/combat/movement/Movement.h"
#include "battle/entities/actor/Actor.h"
#include "core/time/Time.h"
#include "engine/math/Random.h"
#include "engine/physics/Physics.h"

#include <numbers>

namespace AI {
static float TopSpeedOf(const MovingEntity* entity)
{
    return entity->movement ? entity->movement->speed() : 0;
}

static Vec3 VelocityOf(const MovingEntity* entity)
{
    return entity->movement ? entity->movement->velocity() : Vec3{};
}

// The seconds in which two entities can close a distance, or 0 when neither can move.
static float LookAheadTime(float distance, float closingSpeed)
{
    return closingSpeed != 0 ? distance / closingSpeed : 0;
}

// Points along `away`, and grows as that gets shorter.
static Vec3 Repulsion(Vec3 away)
{
    const float distance = Length(away);
    return distance > 1e-5f ? Normalize(away) / distance : Vec3{};
}

SteeringValues SteeringValues::OfFighters()
{
    return {.m_separation = 0,
            .m_targetSeparation = 1,
            .m_cohesion = 1,
            .m_alignment = 1,
            .m_wallAvoidance = 10,
            .forceTweak = 100,
            .wanderJitter = 1,
            .wanderRadius = 1,
            .wanderDistance = 1,
            .threatRange = 4,
            .flockingRange = 3,
            .wallDetectFeelerLength = 0.5f};
}

SteeringBehavior::SteeringBehavior(MovingEntity* entity, const SteeringValues& values, float maxForce)
    : steeringValues(values), m_owner(entity), m_maxForce(maxForce)
{
    ResetWanderTarget();
}

void SteeringBehavior::SetTargetPosition(Vec3 position)
{
    SetTargetPositions({&position, 1});
}

void SteeringBehavior::SetTargetPositions(std::span<const Vec3> positions)
{
    m_targetPositions.assign(positions.begin(), positions.end());
    EnsureTargetPosition();
}

void SteeringBehavior::SetTargetPositions(std::span<const Vec3> positions, size_t start, size_t count)
{
    const std::span<const Vec3> rest = positions.subspan(std::min(start, positions.size()));
    SetTargetPositions(rest.first(std::min(count, rest.size())));
}

void SteeringBehavior::EnsureTargetPosition()
{
    if (m_targetPositions.empty())
        m_targetPositions.emplace_back();
    m_prevTargetDir = {};
}

Vec3 SteeringBehavior::Calculate()
{
    using Type = SteeringBehaviorType;
    if (const auto* actor = dynamic_cast<const Actor*>(m_owner.Get()); actor && actor->m_isRemoted)
        return {};
    m_steeringForce = {};
    const SteeringValues& weights = steeringValues;
    const MovingEntity* other = targetEntity;
    const bool isFlocking = IsOn(Type::Separation) || IsOn(Type::Cohesion) || IsOn(Type::Alignment);
    const Neighbors flock = isFlocking ? m_owner->GetNeighborEntitiesInGroup(weights.flockingRange) : Neighbors();

    // Once the budget is spent, the remaining behaviours aren't computed: some of them change the state.
    bool hasBudget = true;
    const auto add = [&](Type type, float weight, auto force) {
        if (hasBudget && IsOn(type))
            hasBudget = AccumulateForce(m_steeringForce, force() * weight);
    };
    add(Type::WallAvoidance, weights.wallAvoidance(), [&] { return WallAvoidance(); });
    if (other) {
        add(Type::Evader, weights.evader(), [&] { return Evader(*other); });
        add(Type::Flee, weights.flee(), [&] { return Flee(other->position()); });
    }
    add(Type::Separation, weights.separation(), [&] { return Separation(flock); });
    add(Type::Cohesion, weights.cohesion(), [&] { return Cohesion(flock); });
    add(Type::Alignment, weights.alignment(), [&] { return Alignment(flock); });
    if (other)
        add(Type::TargetSeparation, weights.targetSeparation(), [&] { return TargetSeparation(other); });
    add(Type::Seek, weights.seek(), [&] { return Seek(targetPosition()); });
    add(Type::Arrive, weights.arrive(), [&] { return Arrive(m_deceleration, targetPosition()); });
    add(Type::Wander, weights.wander(), [&] { return Wander(); });
    if (other)
        add(Type::Pursuit, weights.pursuit(), [&] { return Pursuit(*other); });
    return m_steeringForce;
}

bool SteeringBehavior::AccumulateForce(Vec3& total, Vec3 force) const
{
    const float remaining = m_maxForce - Length(total);
    if (remaining <= 0)
        return false;
    total = total + (Length(force) < remaining ? force : Normalize(force) * remaining);
    return true;
}

Vec3 SteeringBehavior::Seek(Vec3 position) const
{
    return Normalize(position - m_owner->position()) * TopSpeedOf(m_owner) - VelocityOf(m_owner);
}

Vec3 SteeringBehavior::Flee(Vec3 position) const
{
    return Normalize(m_owner->position() - position) * TopSpeedOf(m_owner) - VelocityOf(m_owner);
}

Vec3 SteeringBehavior::Arrive(Deceleration deceleration, Vec3 position)
{
    const Vec3 own = m_owner->position();
    Vec3 way{position.x - own.x, 0, position.z - own.z};
    if (Length(way) <= 0.1f || Dot(way, m_prevTargetDir) < 0) {
        if (m_targetPositions.size() > 1)
            m_targetPositions.erase(m_targetPositions.begin());
        else
            m_targetPositions.front() = own;
        way = nextPosition() - own;
    }
    m_prevTargetDir = way;
    const float distance = Length(way);
    if (!(distance > 0))
        return {};
    const float speed = std::min(distance / (static_cast<int32_t>(deceleration) * 0.01f), TopSpeedOf(m_owner));
    return way * speed / distance - VelocityOf(m_owner);
}

Vec3 SteeringBehavior::Pursuit(const MovingEntity& evader) const
{
    const Vec3 way = evader.position() - m_owner->position();
    const Vec3 heading = m_owner->transform->Forward();
    const bool isHeadOn = Dot(heading, evader.transform->Forward()) < -0.95f && Dot(way, heading) > 0;
    if (isHeadOn)
        return Seek(evader.position());
    const Vec3 velocity = VelocityOf(&evader);
    return Seek(evader.position() + velocity * LookAheadTime(Length(way), TopSpeedOf(m_owner) + Length(velocity)));
}

Vec3 SteeringBehavior::Evader(const MovingEntity& pursuer) const
{
    const Vec3 away = m_owner->position() - pursuer.position();
    const Movement* movement = m_owner->movement;
    const bool isMoving = movement && SquaredLength(movement->instantAccel()) >= Movement::NegligibleSquaredLength;
    const float range = steeringValues.threatRange * (isMoving ? 1.5f : 1);
    if (SquaredLength(away) > range * range)
        return {};
    const float time = LookAheadTime(Length(away), TopSpeedOf(m_owner) + TopSpeedOf(&pursuer));
    return Flee(pursuer.position() + Normalize(away) * time);
}

bool SteeringBehavior::IsFlockMate(const BaseEntity* neighbor) const
{
    return neighbor && neighbor != m_owner.Get() && neighbor != targetEntity.Get() &&
           neighbor->groupID() == m_owner->groupID();
}

Vec3 SteeringBehavior::Separation(Neighbors neighbors) const
{
    Vec3 force;
    for (const BaseEntity* neighbor : neighbors)
        if (IsFlockMate(neighbor))
            force = force + Repulsion(m_owner->position() - neighbor->position());
    return force;
}

Vec3 SteeringBehavior::Cohesion(Neighbors neighbors) const
{
    if (neighbors.empty())
        return {};
    Vec3 sum;
    for (const BaseEntity* neighbor : neighbors)
        if (IsFlockMate(neighbor))
            sum = sum + neighbor->position();
    return Normalize(Seek(sum / static_cast<float>(neighbors.size())));
}

Vec3 SteeringBehavior::Alignment(Neighbors neighbors) const
{
    if (neighbors.empty())
        return {};
    Vec3 sum;
    for (const BaseEntity* neighbor : neighbors)
        if (IsFlockMate(neighbor))
            sum = sum + neighbor->transform->Forward();
    return sum / static_cast<float>(neighbors.size()) - m_owner->transform->Forward();
}

Vec3 SteeringBehavior::TargetSeparation(const MovingEntity* entity) const
{
    return entity ? Repulsion(m_owner->position() - entity->position()) : Vec3{};
}

// Wandering is no part of the simulation, so it must not draw from the fight's generator.
void SteeringBehavior::ResetWanderTarget()
{
    const float angle = 2 * std::numbers::pi_v<float> * Random::Show.Range(0.0f, 1.0f);
    wanderPosition = Vec3{Cos(angle), 0, Sin(angle)} * steeringValues.wanderRadius;
}

Vec3 SteeringBehavior::Wander()
{
    const float jitter = steeringValues.wanderJitter * Time::deltaTime();
    const float sideways = jitter * Random::Show.InsideCircle().x;
    const float ahead = 0.5f * jitter * Random::Show.InsideCircle().y;
    wanderPosition = Normalize(wanderPosition + Vec3{sideways, 0, ahead}) * steeringValues.wanderRadius;
    return wanderPosition + Vec3{0, 0, steeringValues.wanderDistance};
}

void SteeringBehavior::CreateFeelers()
{
    const Vec3 ahead = m_owner->transform->Forward() * steeringValues.wallDetectFeelerLength;
    m_feelers = {ahead, Quat::AngleAxis(75, {0, 1, 0}) * ahead, Quat::AngleAxis(75, {0, -1, 0}) * ahead};
}

Vec3 SteeringBehavior::WallAvoidance()
{
    CreateFeelers();
    const Vec3 own = m_owner->position();
    std::optional<RayHit> closest;
    Vec3 force;
    for (Vec3 feeler : m_feelers) {
        const std::optional<RayHit> hit = Physics::Raycast(own, feeler, Length(feeler), wallLayer);
        if (!hit)
            continue;
        if (!closest || hit->distance < closest->distance)
            closest = hit;
        force = closest->collider->transform->Forward() * Length(own + feeler - closest->point);
    }
    return force;
}

// --- Nothing calls these yet ---

void SteeringBehavior::AddTargetPositions(std::span<const Vec3> positions)
{
    m_targetPositions.insert(m_targetPositions.end(), positions.begin(), positions.end());
}
} // namespace AI
