#pragma once
#include "battle/Fwd.h"
#include "battle/entities/base/Part.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "core/math/Fixed64.h"
#include "engine/math/Math.h"

// What a round changes in a skill. The fighter's BattleMemento holds one for each skill.
struct SkillBaseInfoMemento {
    bool isCasting = false;

    // The cool time before bonuses, and what is left of it, in seconds.
    Fixed64 coolTime;
    Fixed64 remainCoolTime;

    // The time source's reading in this frame and the one before. The whole part counts the loops.
    float normalizedTime = 0;
    float prevNormalizedTime = 0;

    // The time within the pass at the last update.
    float lastNormalized = 0;

    int32_t currentSkillAction = 0;

    // The game clock, the action and the frame at the skill's last end.
    float lastEndedTime = 0;
    int32_t lastAction = 0;
    int32_t cancelFrame = 0;

    // The normalised time from which the fighter may move again.
    float extraAnimationTime = 0;

    float loopValue = 0;

    // The number of passes after the first, or -1 for no limit.
    int32_t totalLoopCount = 0;

    // The root bone's last local position, for root motion.
    Vec3 lastLocalPosXZ;

    // The damage ratio before increases.
    Fixed64 skillDamageRatio;

    // The cast has hit something with one of its own volumes.
    bool isHited = false;

    bool isHitedForLog = false;

    // Only the effect that stops the game is updated.
    bool stopCastingEffect = false;

    // The skill's latest hit volume has started. Nothing reads this.
    bool lastSkillImpactInfo = false;

    // A finish or ultimate pauses the round's clock.
    bool useIngameTime = true;

    // False makes the next cast skip its animation and end in its first update.
    bool EnablePlayAnimationState = true;

    // The animation driver's flag as it was before this cast set it.
    bool oldHideHitDelay = false;

    // Nothing reads these two.
    float periodicRepeatCount = 0;
    float DelayAfterAttack = 0;

    Ref<SkillImpactInfo> firstSkillImpact;

    // The effect that has fixed the skill's target position, or null.
    Ref<SetTargetPosition> SkillTargetPosition;

    // The place that this skill's own SetTargetPosition has fixed. Linked skills read it after this skill has ended.
    Vec3 targetPosition;

    // The projectiles that this cast has fired and that are still flying. Nothing reads this.
    FixedList<int32_t, 32> projectileV2IDList;

    // The linked skill and the time source hold the rest. A save copies it in and a restore writes it back.
    Fixed64 linkedCoolTime;
    Fixed64 linkedRemainCoolTime;
    bool isStartedAnimation = false;
    float elapsedTime = 0;
    bool isPaused = false;

    FIELDS(SkillBaseInfoMemento, isCasting, coolTime, remainCoolTime, normalizedTime, prevNormalizedTime,
           lastNormalized, currentSkillAction, lastEndedTime, lastAction, cancelFrame, extraAnimationTime, loopValue,
           totalLoopCount, lastLocalPosXZ, skillDamageRatio, isHited, isHitedForLog, stopCastingEffect,
           lastSkillImpactInfo, useIngameTime, EnablePlayAnimationState, oldHideHitDelay, periodicRepeatCount,
           DelayAfterAttack, firstSkillImpact, SkillTargetPosition, targetPosition, projectileV2IDList, linkedCoolTime,
           linkedRemainCoolTime, isStartedAnimation, elapsedTime, isPaused)
};
