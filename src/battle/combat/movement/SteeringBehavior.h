#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/base/Object.h"
#include "engine/math/Math.h"

#include <span>
#include <vector>

namespace AI {
using SteeringBehaviorType = ids::AI_SteeringBehaviorType;

// The weights and ranges of the steering behaviours. The functions give the weights as they are applied.
struct SteeringValues {
    // The values that fighters and pets steer with.
    static SteeringValues OfFighters();

    float seek() const { return m_seek * forceTweak; }

    float flee() const { return m_flee * forceTweak; }

    float arrive() const { return m_arrive * forceTweak; }

    float wander() const { return m_wander * forceTweak; }

    float pursuit() const { return m_pursuit * forceTweak; }

    float evader() const { return m_evader * forceTweak; }

    float separation() const { return m_separation * forceTweak; }

    float targetSeparation() const { return m_targetSeparation * forceTweak; }

    float cohesion() const { return m_cohesion * forceTweak; }

    float alignment() const { return m_alignment * forceTweak; }

    float wallAvoidance() const { return m_wallAvoidance * forceTweak; }

    float m_seek = 1;
    float m_flee = 1;
    float m_arrive = 1;
    float m_wander = 1;
    float m_pursuit = 1;
    float m_evader = 1;
    float m_separation = 1;
    float m_targetSeparation = 0;
    float m_cohesion = 0;
    float m_alignment = 0;
    float m_wallAvoidance = 0;
    float forceTweak = 1;
    float wanderJitter = 0;
    float wanderRadius = 0;
    float wanderDistance = 0;
    float threatRange = 0;
    float flockingRange = 0;
    float wallDetectFeelerLength = 0;
};

// Keeps the destinations of a moving entity, and combines the classic steering behaviours into one force. No movement
// asks for the force. A rollback restores nothing here, so no fight may depend on it.
class SteeringBehavior {
public:
    using Deceleration = ids::AI_SteeringBehavior_Deceleration;
    using Neighbors = std::span<const Ref<BaseEntity>>;

    SteeringBehavior(MovingEntity* entity, const SteeringValues& values, float maxForce);
    virtual ~SteeringBehavior() = default;

    // Adds up the behaviours that are on, the most urgent first, until the force budget is spent.
    virtual Vec3 Calculate();

    // Adds as much of the force as the budget has left. Returns false when nothing was left.
    bool AccumulateForce(Vec3& total, Vec3 force) const;

    // Is true when every given behaviour is on.
    bool IsOn(SteeringBehaviorType flags) const { return (m_flags & Bits(flags)) == Bits(flags); }

    void ArriveOn() { On(SteeringBehaviorType::Arrive); }

    void ArriveOff() { Off(SteeringBehaviorType::Arrive); }

    // The queue of destinations, which is never empty.

    Vec3 targetPosition() const { return m_targetPositions.back(); }

    Vec3 nextPosition() const { return m_targetPositions.front(); }

    void SetTargetPosition(Vec3 position);
    void SetTargetPositions(std::span<const Vec3> positions);

    // Takes what the list has of that range.
    void SetTargetPositions(std::span<const Vec3> positions, size_t start, size_t count);

    void EnsureTargetPosition();

    // The single behaviours, before weighting.

    Vec3 Seek(Vec3 position) const;
    Vec3 Flee(Vec3 position) const;

    // Moves on to the next destination when `position` has been reached or passed.
    Vec3 Arrive(Deceleration deceleration, Vec3 position);

    Vec3 Pursuit(const MovingEntity& evader) const;
    Vec3 Evader(const MovingEntity& pursuer) const;
    Vec3 Separation(Neighbors neighbors) const;
    Vec3 Cohesion(Neighbors neighbors) const;
    Vec3 Alignment(Neighbors neighbors) const;
    Vec3 TargetSeparation(const MovingEntity* entity) const;
    virtual Vec3 Wander();
    Vec3 WallAvoidance();
    void CreateFeelers();
    void ResetWanderTarget();

    // Nothing calls these yet.
    void AddTargetPositions(std::span<const Vec3> positions);

    void SeekOn() { On(SteeringBehaviorType::Seek); }

    void SeekOff() { Off(SteeringBehaviorType::Seek); }

    void FleeOn() { On(SteeringBehaviorType::Flee); }

    void FleeOff() { Off(SteeringBehaviorType::Flee); }

    void WanderOn() { On(SteeringBehaviorType::Wander); }

    void WanderOff() { Off(SteeringBehaviorType::Wander); }

    void PursuitOn() { On(SteeringBehaviorType::Pursuit); }

    void PursuitOff() { Off(SteeringBehaviorType::Pursuit); }

    void EvaderOn() { On(SteeringBehaviorType::Evader); }

    void EvaderOff() { Off(SteeringBehaviorType::Evader); }

    void SeparationOn() { On(SteeringBehaviorType::Separation); }

    void SeparationOff() { Off(SteeringBehaviorType::Separation); }

    void TargetSeparationOn() { On(SteeringBehaviorType::TargetSeparation); }

    void TargetSeparationOff() { Off(SteeringBehaviorType::TargetSeparation); }

    void CohesionOn() { On(SteeringBehaviorType::Cohesion); }

    void CohesionOff() { Off(SteeringBehaviorType::Cohesion); }

    void AlignmentOn() { On(SteeringBehaviorType::Alignment); }

    void AlignmentOff() { Off(SteeringBehaviorType::Alignment); }

    void WallAvoidanceOn() { On(SteeringBehaviorType::WallAvoidance); }

    void WallAvoidanceOff() { Off(SteeringBehaviorType::WallAvoidance); }

    void AddTargetPosition(Vec3 position) { m_targetPositions.push_back(position); }

    SteeringValues steeringValues;

    // The entity to flee from, evade, pursue or keep apart from.
    Ref<MovingEntity> targetEntity;

    Vec3 wanderPosition;
    int32_t wallLayer = 0;

private:
    static int32_t Bits(SteeringBehaviorType flags) { return static_cast<int32_t>(flags); }

    void On(SteeringBehaviorType flags) { m_flags |= Bits(flags); }

    void Off(SteeringBehaviorType flags) { m_flags &= ~Bits(flags); }

    bool IsFlockMate(const BaseEntity* neighbor) const;

    Ref<MovingEntity> m_owner;
    int32_t m_flags = 0;
    Deceleration m_deceleration = Deceleration::fast;
    Vec3 m_steeringForce;
    float m_maxForce;
    std::array<Vec3, 3> m_feelers;
    std::vector<Vec3> m_targetPositions{Vec3{}};

    // The way to the destination when Arrive last ran.
    Vec3 m_prevTargetDir;
};
} // namespace AI
