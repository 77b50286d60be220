#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "engine/math/Math.h"

// One key of a move towards the target.
struct SkillMoveToTargetInfo {
    float frame = 0;

    // The metres since the key before.
    float amount = 0;

    float normalizedTime = 0;
    FIELDS(SkillMoveToTargetInfo, frame, amount, normalizedTime)
};

// What a round changes in a SkillMoveToTarget.
struct SkillMoveToTargetMemento {
    // The current key, and how much of its displacement has been applied.
    int32_t index = 0;
    Vec3 lastPos;

    Vec3 direction;

    // This run covers the distance to the target in a fixed time, of which so many seconds have passed.
    bool isApplyTimeOnly = false;
    float distance = 0;
    float accumulatedTime = 0;

    FIELDS(SkillMoveToTargetMemento, index, lastPos, direction, isApplyTimeOnly, distance, accumulatedTime)
};

// Moves the owner towards the place where their target stood at the cast: by keyed amounts, or all the way in a fixed
// time. It runs through the whole cast, whatever its start and end frames are.
class SkillMoveToTarget : public SkillEffectBase {
public:
    void Initialize(float animationFrame) override;
    void Release() override;
    void Run() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void ResetProperty();

    // The template sets these. The timed mode needs a key too.
    std::vector<SkillMoveToTargetInfo> m_sSkillMoveInfoList;

    // The seconds of the timed mode. Neither mode moves unless this is above 0.
    float m_time = 0;

    bool m_isMoveColliderActor = false; // the move pushes the opponent

    // Use the timed mode when the owner has a target.
    bool m_isApplyTime = false;

    FIELDS_OF(SkillMoveToTarget, SkillEffectBase, m_sSkillMoveInfoList, m_time, m_isMoveColliderActor, m_isApplyTime)

private:
    Saved<SkillMoveToTargetMemento> m_state{this};

    // Return the displacement of this frame, or nothing.
    std::optional<Vec3> AdvanceKeyed(float animationTime);
    std::optional<Vec3> AdvanceTimed(float animationTime);
};
