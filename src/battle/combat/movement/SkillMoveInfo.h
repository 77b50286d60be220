#pragma once
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

// One key of a skill's movement.
struct SkillMoveInfo {
    float fFrame = 0;
    Vec3 vPos;
    float fNormalizedTime = 0;
    FIELDS(SkillMoveInfo, fFrame, vPos, fNormalizedTime)
};
