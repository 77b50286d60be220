#pragma once
#include "battle/combat/movement/Movement.h"

// Lets a pet follow a point on its owner smoothly, and keeps it out of walls. Pets only show, so nothing here is saved.
class PetMovement : public Movement {
public:
    void Initialize(int64_t ownerId) override;
    void SetOwner(Actor* owner, Pet* pet);

    void Calculate() override {}

    void Translate() override;

    // The point that the pet follows. Without an owner it is the pet's own position.
    Vec3 TargetPosition() const;

    // The factors are smoothing times in seconds.
    void SetNormalFactor(float factor) { m_normalFactor = factor; }

    void SetMoveFactor(bool useNormalFactor, float factor);

    void SetPosition(Vec3 position) override { WritePosition(position); }

    // Places the pet without counting the way as a step, which a wall could refuse.
    void SetPositionForce(Vec3 position);

    void SetRotation(Quat rotation) override;

    void AddTranslate(Vec3 translation) override { WritePosition(position() + translation); }

    // The distance to TargetPosition, whatever the argument.
    float Distance(const Movement*) const override { return Length(TargetPosition() - position()); }

    void SetInputLocal(Vec3) override {}

    void SetInputWorld(Vec3 input) override { m_velocity = input; }

    void SetForce(Vec3 force) override { m_velocity = force; }

    void AddForce(Vec3 force) override { m_velocity = m_velocity + force; }

    void Stop() override { m_velocity = {}; }

    Vec3 velocity() const override { return m_velocity; }

    Vec3 instantAccel() const override { return m_state.instantAccel; }

    void SetInstantAccel(Vec3 displacement) override { m_state.instantAccel = displacement; }

    bool isGrounded() const override;
    bool isStopped() const override;

    Vec3 right() const override { return m_right; }

    Vec3 left() const override { return m_left; }

    void SetRight(Vec3 direction) override { m_right = direction; }

    void SetLeft(Vec3 direction) override { m_left = direction; }

    void CheckCollision();

    // Takes back the horizontal part of the last step when it ran against the front of a wall.
    virtual void CheckCollisionAndFixed(Vec3 start, Vec3 direction, float distance, int32_t layerMask);

    // The name of the owner's node that the pet follows.
    std::string m_moveTarget;

    // The pet plays an animation together with its owner, and follows although its movement is off.
    bool IsPlayingAnim = false;

    FIELDS_OF(PetMovement, Component)

private:
    // The wall probe is this much longer than the step.
    static constexpr float m_collisionMargin = 1;

    void Follow();

    Ref<Actor> m_owner;
    Ref<Pet> m_pet;
    float m_normalFactor = 0.2f;
    float m_currentFactor = 0.2f;
    bool m_useNormalFactor = true;

    // The followed node and its ancestor that the animations move, once both have been found.
    mutable Ref<Transform> m_moveTrans;
    mutable Ref<Transform> m_moveTargetTrans;

    Vec3 m_velocity;
    Vec3 m_right;
    Vec3 m_left;
};
