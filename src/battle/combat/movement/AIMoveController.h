#pragma once
#include "battle/combat/movement/CharacterMoveController.h"

// The movement of every fighter in a battle, whoever controls it. It adds a body that the opponent can't overlap.
class AIMoveController : public CharacterMoveController {
public:
    void Initialize(int64_t ownerId) override;
    void Calculate() override;
    void Translate() override;

    // Always succeeds: a place outside of the stage or below the ground moves to its edge.
    bool TrySetPosition(Vec3 desired) override;

    // Is ignored while the component is disabled.
    void ActiveCollider(bool on) override;

    void SetAirbonePushEnable(bool enable) { m_state.airbonePushEnable = enable; }

    // Takes the body's radius from the actor.
    void SetAgentValue(const Actor* actor);

    // Returns the push that takes this body out of the other's. Only bodies on the ground push each other.
    Vec3 EnforceNonPenetrationConstraintInput(const MovingEntity* other) const;

    // Rollback. Call SetMementoPost after the fighter's own restore, which may switch the movement and its body.
    void CreateMemento(AIMoveControllerMemento& memento) const;
    void SetMemento(const AIMoveControllerMemento& memento);
    void SetMementoPost(const AIMoveControllerMemento& memento);

    // Nothing calls these yet.
    bool ConstraintInput() const { return m_state.constraintInput; }

    void SetConstraintInput(bool constrained) { m_state.constraintInput = constrained; }

    // The body's radius.
    float AgentSize = 0;

    FIELDS_OF(AIMoveController, CharacterMoveController)

private:
    Ref<MovingEntity> m_owner;
};
