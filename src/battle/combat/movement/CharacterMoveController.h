#pragma once
#include "battle/combat/movement/Movement.h"

// Moves a fighter by its input, by forces and by gravity, and keeps it on the ground, on its line and inside the stage.
class CharacterMoveController : public Movement {
public:
    // As a force threshold this point means that there is none.
    static constexpr Vec3 InitialForceThreshold{std::numeric_limits<float>::max(), std::numeric_limits<float>::max(),
                                                std::numeric_limits<float>::max()};

    // The depth is locked anew by the next step.
    void Initialize(int64_t ownerId) override;

    void Calculate() override;
    void Translate() override;

    void SetPosition(Vec3 position) override;

    // Refuses a place on or below the ground.
    bool TrySetPosition(Vec3 desired) override;

    void SetLastPosition(Vec3 position) override { m_state.lastPosition = position; }

    void SetRotation(Quat rotation) override;
    void AddTranslate(Vec3 translation) override;
    float Distance(const Movement* other) const override;

    // Lifts a fighter that is on or below the ground onto it, and tells whether it was.
    bool ResetPositionY();

    void SetInputLocal(Vec3 input) override;
    void SetInputWorld(Vec3 input) override;
    void Stop() override;
    bool SetDestination(Vec3 point) override;
    void ClearDestination() override;
    bool IsReached(float tolerance) const override;

    // In the air both are lower than the values that were set.
    float mass() const override;
    float forceDrag() const override;

    void SetForceThreshold(Vec3 point) override;
    void AddForce(Vec3 force) override;
    void SetForce(Vec3 force) override;

    // A fighter in the air gets one frame of gravity at once.
    void ResetForce() override;

    Vec3 velocity() const override { return m_state.velocityInput + m_state.velocityForce; }

    Vec3 velocityInput() const { return m_state.velocityInput; }

    Vec3 velocityForce() const { return m_state.velocityForce; }

    Vec3 currentInputLocal() const { return m_state.currentInputLocal; }

    Vec3 instantAccel() const override { return m_state.instantAccel; }

    void SetInstantAccel(Vec3 displacement) override { m_state.instantAccel = displacement; }

    bool IsTouchGround() const { return m_state.IsTouchGround; }

    bool isGrounded() const override;
    bool isStopped() const override;

    Vec3 right() const override { return m_right; }

    Vec3 left() const override { return m_left; }

    void SetRight(Vec3 direction) override { m_right = direction; }

    void SetLeft(Vec3 direction) override { m_left = direction; }

    // Pulls the horizontal velocity towards `targetLocal` times `drag`, by at most `drag` on each axis.
    void CalculateDrag(Vec3& velocity, Vec3 targetLocal, float drag) const;

    // Returns the frame's step, and takes it off the velocity.
    Vec3 TakeVelocityAtFixedTime(Vec3& velocity) const;

    // Shortens a step that would pass the force threshold, and then ends the force.
    Vec3 CheckForceThreshold(Vec3 step);

    // Lands the fighter, or applies one frame of gravity.
    void CheckGround();

    void CreateMementoBase(AIMoveControllerMemento& memento) const;
    void SetMementoBase(const AIMoveControllerMemento& memento);

    // Tells whether a body that moves in `direction` comes from behind the wall, and so may pass it. Nothing calls this
    // yet.
    bool IsThroughWalls(const SceneObject* wall, Vec3 direction) const;

    // Nothing calls this yet.
    virtual void FixThroughWall() {}

    FIELDS_OF(CharacterMoveController, Component)

private:
    float ClampedDeltaTime() const;
    void Land();
    void NoteLaunch(float previousForceY);
    void KeepInsideStage();
    void KeepDepth();

    Vec3 m_right;
    Vec3 m_left;
};
