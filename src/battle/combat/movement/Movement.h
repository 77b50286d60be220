#pragma once
#include "battle/Fwd.h"
#include "battle/combat/movement/AIMoveControllerMemento.h"
#include "core/ids/battle.h"
#include "data/model/fighters/EntityID.h"
#include "engine/scene/Component.h"

#include <memory>

// The component through which a battle object changes its position. The fight runs along x, y is up with the ground at
// 0, and z is the depth.
class Movement : public Component {
public:
    using Direction = ids::Movement_Direction;

    static constexpr float DefaultReachTolerance = 0.1f;

    // A vector whose squared length is below this counts as zero.
    static constexpr float NegligibleSquaredLength = 9.9999994e-11f;

    // Left looks towards +x, and Right towards -x.
    static Quat RotationLeft;
    static Quat RotationRight;

    // The mesh root's rotations and its mirrored scale.
    static Quat RootRotation;
    static Quat RootRotationInvert;
    static Quat RootRotationSlope;
    static Quat RootRotationSlopeInvert;
    static const Vec3 ScaleInvert;

    static void ResetMovementDirctionDefault();

    Movement();
    ~Movement() override;

    // Runs when a fighter or a pet gets the movement, and in each ResetPosition. Ends the forces, but not a fighter's
    // input. Nothing calls it for a projectile.
    virtual void Initialize(int64_t ownerId) = 0;

    // The battle calls this once in each simulated frame while the component is enabled, after the owner's skills and
    // state. Calculate may change velocities only; Translate moves the body by them.
    virtual void LocalUpdate();

    virtual void Calculate() = 0;
    virtual void Translate() = 0;

    // The frame's time in seconds, slowed by the adjustment.
    float deltaTime() const;
    float unscaledDeltaTime() const;

    float AdjustDeltaTime() const { return m_state.adjustDeltaTime; }

    void SetAdjustDeltaTime(float factor) { m_state.adjustDeltaTime = factor; }

    // Placing.

    virtual Vec3 position() const;

    // Writes the transform's position as it is given.
    virtual void WritePosition(Vec3 position);

    // Places the body at once. Keeps the depth when it is fixed.
    virtual void SetPosition(Vec3 position) = 0;

    // Places the body only where it may stand, and tells whether it has moved. Each kind has its own rule.
    virtual bool TrySetPosition(Vec3 /*desired*/) { return false; }

    // Says where the next step counts from. After placing a body across the stage, its way isn't taken for a step.
    virtual void SetLastPosition(Vec3) {}

    virtual void SetRotation(Quat rotation) = 0;

    // Adds to the way of the body's next Translate, in metres of the world. Several calls in a step add up.
    // Projectiles, pets and bodies on a path move at once instead.
    virtual void AddTranslate(Vec3 translation) = 0;

    virtual float Distance(const Movement* other) const = 0; // metres

    // Input.

    virtual float speed() const { return m_state.speed; } // metres a second

    virtual void SetSpeed(float speed) { m_state.speed = speed; }

    // The direction in which the body moves by itself, with its length as a factor on the speed. It holds until the
    // next input or Stop.
    virtual void SetInputLocal(Vec3 input) = 0;
    virtual void SetInputWorld(Vec3 input) = 0;

    // Ends the input. Forces go on.
    virtual void Stop() = 0;

    // Only notes the point in the steering, which moves nobody. Returns false without a steering.
    virtual bool SetDestination(Vec3) { return false; }

    virtual void ClearDestination() {}

    // Tells whether the destination is within so many metres, whatever the height.
    virtual bool IsReached(float /*tolerance*/) const { return false; }

    AI::SteeringBehavior* steering() const { return m_steering.get(); }

    void SetSteering(std::unique_ptr<AI::SteeringBehavior> steering);

    // Forces. They are velocities in metres a second, in world space, which drag and gravity change from step to step.

    virtual float mass() const { return m_state.mass; } // sets the gravity

    virtual void SetMass(float mass) { m_state.mass = mass; }

    virtual float forceDrag() const { return m_state.forceDrag; }

    virtual void SetForceDrag(float drag) { m_state.forceDrag = drag; }

    virtual Vec3 forceThreshold() const { return m_state.forceThreshold; }

    // A force ends when it would carry the body away from this point again.
    virtual void SetForceThreshold(Vec3 point) { m_state.forceThreshold = point; }

    virtual void AddForce(Vec3 force) = 0;
    virtual void SetForce(Vec3 force) = 0; // replaces all forces

    // Ends the forces and the threshold.
    virtual void ResetForce() {}

    float GetFallingMassWeight() const;
    float GetUpwardMassWeight() const;

    float ElapsedFalling() const { return m_state.elapsedFalling; }

    // Gravity is weaker around the top of the flight that begins.
    void SetUseGravityWeight(bool isWeighted) { m_state.useGravityWeight = isWeighted; }

    void SetGravityWeightValue(float value) { m_state.gravityWeightValue = value; }

    // The outcome.

    // The present velocity by input and by forces, in metres a second. That of a projectile lacks its speed.
    virtual Vec3 velocity() const = 0;

    // The part of the velocity that comes from the input.
    Vec3 VelocityInput() const { return m_state.velocityInput; }

    // How far the last Translate has moved the body, in metres.
    virtual Vec3 instantAccel() const = 0;
    virtual void SetInstantAccel(Vec3 displacement) = 0;

    virtual bool isGrounded() const = 0;
    virtual bool isStopped() const = 0;

    // The world directions of the two facings.
    virtual Vec3 right() const = 0;
    virtual Vec3 left() const = 0;
    virtual void SetRight(Vec3 direction) = 0;
    virtual void SetLeft(Vec3 direction) = 0;

    // Limits.

    // Says whether other bodies are kept apart from this one. Skills switch it off to pass through the opponent.
    virtual void ActiveCollider(bool) {}

    bool activeCollider() const { return m_state.activeCollider; }

    void SetAirbonePushEnable(bool isEnabled) { m_state.airbonePushEnable = isEnabled; }

    // Lets a pet follow its owner. Other bodies ignore this.
    void SetEnableMovement(bool follows) { m_state.EnableMovement = follows; }

    // Says on which layers a wall stops a pet. The stage's limits stop fighters and projectiles.
    virtual void SetWallLayer(int32_t mask);

    int32_t wallLayer() const { return m_wallLayer; }

    void SetFlexibleRestrictValue(float margin) { m_state.flexibleRestrict = margin; }

    void ApplyFixedAxisLocalVelocity(Vec3& velocity) const;
    void ApplyFixedAxisWorldVelocity(Vec3& velocity) const;
    void ApplyFixedAxisPosition(Vec3& position) const;
    void ResetFixedAxisZPosition();

    // Does nothing while the depth is locked already.
    void SetFixedAxisZPosition(Vec3 position);

    // The mesh root's slope.

    // Is ignored while the slope is locked.
    void SetApplyRootSlope(bool isApplySlope);

    void SetRootSlope(bool isApplySlope, bool isLock);
    Quat GetRootRotation() const;
    Quat GetRootRotationInvert() const;

    // Nothing calls these yet.
    void SetUnscaledTime(bool unscaled) { m_state.unscaledTime = unscaled; }

    // The seconds from the launch to the top of the flight.
    float GravityWeightTime() const { return m_state.gravityWeightTime; }

    bool IsApplyRootSlope() const { return m_state.isApplyRootSlope; }

    // Gravity and drag are weighted in the air, as they are for fighters.
    bool m_gravityWeightTest = false;

    // The fraction of the drag that is taken off in the air.
    float m_reduceDragFromAirborne = 0.75f;

    // Input stays on the fighting line.
    bool m_isFixedAxisZ = false;

protected:
    AIMoveControllerMemento m_state;
    EntityID m_ownerID;

private:
    std::unique_ptr<AI::SteeringBehavior> m_steering;
    int32_t m_wallLayer = 0;
};
