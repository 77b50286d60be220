#pragma once
#include "battle/combat/movement/Movement.h"
#include "battle/netcode/snapshots/Saved.h"
#include "engine/math/Curve.h"

// What a round changes in a projectile's flight. The projectile's own state holds the position.
struct ProjectileEntityMovementMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::ProjectileEntityMovement;

    // The distance of a second is the velocity times the speed.
    Vec3 velocity;
    float speed = 0;

    Vec3 lastPosition;
    Vec3 instantAccel;

    // The speed curve runs over the duration. Both are in seconds.
    float elapsedTime = 0;
    float durationTime = 0;

    // The arc of a throw, and the progress along it from 0 to 1.
    bool isFly = false;
    Vec3 startPos;
    Vec3 targetPos;
    float trajectoryHeight = 0;
    float posLerp = 0;

    FIELDS(ProjectileEntityMovementMemento, velocity, speed, lastPosition, instantAccel, elapsedTime, durationTime,
           isFly, startPos, targetPos, trajectoryHeight, posLerp)
};

// Flies a projectile in a straight line, at a speed that a curve may shape.
class ProjectileMovement : public Movement, public StateOwner {
public:
    void OnCreated() override;

    void OnDestroyed() override { ReturnRings(); }

    // Never runs for a projectile, which Projectile::ResetForReuse makes ready.
    void Initialize(int64_t ownerId) override;

    void Calculate() override {}

    void Translate() override;
    void SetPosition(Vec3 position) override;
    void SetRotation(Quat rotation) override;
    void AddTranslate(Vec3 translation) override;

    // Is NaN for a movement that is neither a projectile's nor a fighter's.
    float Distance(const Movement* other) const override;

    float speed() const override { return m_flight.speed; }

    void SetSpeed(float speed) override { m_flight.speed = speed; }

    void SetInputLocal(Vec3 input) override;

    void SetInputWorld(Vec3 input) override { m_flight.velocity = input; }

    void Stop() override { m_flight.velocity = {}; }

    void AddForce(Vec3 force) override { m_flight.velocity = m_flight.velocity + force; }

    void SetForce(Vec3 force) override { m_flight.velocity = force; }

    Vec3 velocity() const override { return m_flight.velocity; }

    Vec3 instantAccel() const override { return m_flight.instantAccel; }

    void SetInstantAccel(Vec3 displacement) override { m_flight.instantAccel = displacement; }

    bool isGrounded() const override;
    bool isStopped() const override;

    Vec3 right() const override { return m_right; }

    Vec3 left() const override { return m_left; }

    void SetRight(Vec3 direction) override { m_right = direction; }

    void SetLeft(Vec3 direction) override { m_left = direction; }

    // Starts the speed curve over.
    void SetDurationTime(float seconds);

    void SetCheckWallData(bool isCheckWall, float radius);

    // Tells whether walls count and the projectile has left the stage.
    bool CheckWall() const;

    void CreateMemento() { SaveStates(); }

    void SetMemento() { RestoreStates(); }

    Saved<ProjectileEntityMovementMemento> m_flight{this};

    bool m_isCheckWall = false;
    float m_radius = 0; // the game doesn't read this

    // The template sets these. A curve without keys counts as none.
    bool isUsedAnimationCurve = false;
    AnimationCurve m_animationCurve;     // a factor on the speed, over the duration from 0 to 1
    bool m_useUnscaledDeltaTime = false; // slow motion doesn't slow the projectile

    FIELDS_OF(ProjectileMovement, Movement, isUsedAnimationCurve, m_animationCurve, m_useUnscaledDeltaTime)

private:
    Vec3 m_right;
    Vec3 m_left;
};

// Carries a projectile along an arc to a point. Its speed is the fraction of the arc that it covers in a second.
class ThrowMovement : public ProjectileMovement {
public:
    // Starts the arc where the object is.
    void OnEnabled() override;

    void Translate() override;

    // Is true from the arc's end until SetGrounded.
    bool isGrounded() const override;

    void SetGrounded() { m_flight.isFly = false; }

    FIELDS_OF(ThrowMovement, ProjectileMovement)
};
