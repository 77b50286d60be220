#pragma once
#include "battle/combat/projectiles/ProjectileMovement.h"
#include "core/ids/battle.h"

// Lets an item fall, bounce and slide along walls, or carries it to a point. It runs on unscaled time. No template
// has this component yet.
class DropMovement : public ProjectileMovement {
public:
    using State = ids::DropMovement_State;
    using MoveType = ids::DropMovement_MoveType;

    // The ground probe starts this far above the item, and every probe is longer by the margin.
    static constexpr float m_distanceToGround = 0.1f;
    static constexpr float m_collisionMargin = 0.2f;

    void OnCreated() override;
    void Initialize(int64_t ownerId) override;
    void Calculate() override;
    void Translate() override;

    bool isGrounded() const override { return m_state.IsTouchGround; }

    void AddForce(Vec3 force) override { m_state.velocityForce = m_state.velocityForce + force; }

    void SetForce(Vec3 force) override { m_state.velocityForce = force; }

    void ResetForce() override;

    void ResetElapsedTime() { m_flight.elapsedTime = 0; }

    void CalculateDrag(Vec3& velocity, Vec3 targetLocal, float drag) const;
    void TranslateDrop();
    void TranslateMoveTarget();

    // Holds the item at m_holdHeight, and tells whether it had reached that.
    bool CheckForceHeight();

    void CheckGround();

    // Moves the item out of what it has run into, and tells whether there was anything.
    bool CheckCollisionAndFixed(Vec3 start, Vec3 dir, float distance, int32_t mask);

    // A wall lets pass what moves the way it faces.
    bool IsThroughWalls(const SceneObject* wall, Vec3 dir) const;

    // Nothing calls these yet.

    void Drop(Vec3 position);

    // Checks the last step with CheckCollisionAndFixed.
    bool CheckCollisionGround();

    Vec3 GetForce() const { return m_state.velocityForce; }

    void SetVelocityTweakLocal(Vec3 tweak) { m_velocityTweakLocal = tweak; }

    State state = State::None;
    MoveType ItemMoveType = MoveType::Line;
    float m_fDropTime = 0;       // the game doesn't read this
    float m_moveDuration = 0;    // seconds to the target point
    float m_fMoveSpeedInven = 0; // the game doesn't read this
    Vec3 m_moveStartPosition;
    Vec3 m_moveTargetPosition;
    Vec3 m_moveBezierPoint;
    Vec3 m_velocityTweakLocal{1, 1, 1};

    // Metres above the ground; the largest float means no ceiling.
    float m_holdHeight = std::numeric_limits<float>::max();

    FIELDS_OF(DropMovement, ProjectileMovement, ItemMoveType, m_fDropTime, m_moveDuration, m_fMoveSpeedInven,
              m_holdHeight)
};
