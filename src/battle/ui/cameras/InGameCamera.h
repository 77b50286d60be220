#pragma once
#include "battle/entities/base/BaseEntity.h"

// A camera rig that follows the fighters.
class InGameCamera : public BaseEntity {
public:
    virtual void SetTarget(Actor* target);
    virtual void SetOtherTarget(Actor* target);

    // Jumps to the place that the rig would otherwise glide to.
    virtual void MoveToTarget();

    Ref<MovingWallCenterPosition> m_centerWall;
};
