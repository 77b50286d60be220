#pragma once
#include "battle/entities/actor/Actor.h"

// What a round changes in a projectile's homing.
struct ProjectileMoveToTargetMemento {
    Ref<Actor> target;
    Ref<Actor> owner;
    bool isWorking = false;
    Ref<Transform> targetTransform;

    // Where the projectile was at the last update. The search for a new target measures from here.
    Vec3 thisPosition;

    FIELDS(ProjectileMoveToTargetMemento, target, owner, isWorking, targetTransform, thisPosition)
};

// Steers the flight of a projectile towards an enemy in every frame. The object itself isn't turned.
class ProjectileMoveToTarget : public Component {
public:
    // Without a node name the projectile homes in the ground plane and never gives up.
    void SetData(Actor* target, Actor* owner, ProjectileMovement* movement, std::string_view targetNodeName);

    void StartMove() { m_state.isWorking = true; }

    void EndMove() { m_state.isWorking = false; }

    bool IsWorking() const { return m_state.isWorking; }

    void LocalUpdate();
    void SetTargetTransform();
    bool IsAttackable() const;

    // Takes the nearest enemy. Without one the target stays.
    void SearchTarget();

    // Returns true, and stops the projectile, when there is nobody left to home on.
    bool CheckNoneTargetState();

    void Serialize(ProjectileMoveToTargetMemento& record) const { record = m_state; }

    void DeSerialize(const ProjectileMoveToTargetMemento& record) { m_state = record; }

    void Reset() { m_state = {}; }

    FIELDS_OF(ProjectileMoveToTarget, Component)

private:
    ProjectileMoveToTargetMemento m_state;
    Ref<ProjectileMovement> m_movement;
    std::string m_targetNodeName;
    bool m_isIgnorePosY = false;
    bool m_isCheckNoneTargetState = false;
};
