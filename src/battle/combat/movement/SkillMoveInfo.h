#pragma once
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

// One key of a skill's movement.
struct SkillMoveInfo {
    float fFrame = 0;
    Vec3 vPos;                 // metres from the key before
    float fNormalizedTime = 0; // worked out from the frame
    FIELDS(SkillMoveInfo, fFrame, vPos, fNormalizedTime)
};
