#pragma once
#include "battle/combat/movement/SkillMoveInfo.h"

// How a fighter rolls. Each fighter has one for the plain roll and one for the escape roll.
struct RollActionData {
    float CoolTime = 0; // seconds

    // The invincible window, as fractions of the roll's animation. Whatever the start says, it opens at once, unless
    // the fighter was frozen.
    float InvincibleStartNormalizedTime = 0;
    float InvincibleEndNormalizedTime = 0;

    float AnimationSpeedRatio = 0;
    float Distacne = 0;
    std::vector<SkillMoveInfo> SkillMoveInfoList;

    // Copies the segments that aren't all zero, and scales their depths to add up to Distacne. An empty list changes
    // nothing, and segments without depth stay unscaled.
    void SetSKillMoveInfo(std::span<const SkillMoveInfo> infoList);
};
