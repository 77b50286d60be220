#pragma once
#include "battle/entities/base/BaseEntity.h"

// Stays in the middle between the two fighters and carries a wall on either side, which limits how far they can part.
// It writes the stage's limits into GameDefine. The left wall has the larger x.
class MovingWallCenterPosition : public BaseEntity {
public:
    // Reads the stage's outer walls, which stand below "Colliders_30m". Without that object the last stage's stay.
    void OnStarted() override;

    void LocalLateUpdate() { Translate(); }

    // Moves to the middle of the targets, or to the origin without any, and sets the fighters' limits.
    void Translate();

    // Follows nobody unless both are given.
    void SetTarget(const BaseEntity* entity, const BaseEntity* enemy);

    void SetTarget(const Transform* transformA, const Transform* transformB) { m_targets = {transformA, transformB}; }

    // Sets the distance of each wall from the middle.
    void SetWallDistance(float distnaceX);

    void SetActive(bool active);
    void Remove();

    Ref<Transform> m_leftWall;
    Ref<Transform> m_rightWall;
    FIELDS_OF(MovingWallCenterPosition, BaseEntity, m_leftWall, m_rightWall)
    METHODS(MovingWallCenterPosition, SetActive, Remove)

private:
    std::array<Ref<const Transform>, 2> m_targets;
};
