#pragma once
#include "battle/combat/movement/SkillMoveInfo.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"

#include <span>

// What a round changes in a SkillMove.
struct SkillMoveMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::SkillMove;
    static constexpr size_t MaxKeys = 24;

    // The keys that each roll sets in place of the authored ones. Other moves have none here.
    FixedList<SkillMoveInfo, MaxKeys> skillMoveInfoList;

    // The current key, and how much of its displacement has been applied.
    int32_t skillMoveIndex = 0;
    Vec3 lastPos;

    // The game clock at the start of a chase, and the seconds that the chase may take.
    float startTime = 0;
    float timeToReach = 0;

    // The owner's facing when the move started or last turned.
    Movement_Direction currentDirection = Movement_Direction::Left;

    FIELDS(SkillMoveMemento, skillMoveInfoList, skillMoveIndex, lastPos, startTime, timeToReach, currentDirection)
};

// Moves the owner along keyed offsets, or lets them chase the skill's target position. It runs through the whole cast,
// whatever its start and end frames are.
class SkillMove : public SkillEffectBase {
public:
    bool PlaysInEachLoop() const override { return true; }

    void Initialize(float animationFrame) override;
    void Release() override;
    void Run() override;
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect(float animationTime) override;
    void Reset() override;

    void EndEffect() override;

    // Sets keys that are used in place of the authored ones, at most MaxKeys of them.
    void SetSkillMoveInfo(std::span<const SkillMoveInfo> keys);

    void SetNormalizeTime();
    void SetChasing();

    // A chase that has reached its goal, or has taken too long, ends the skill.
    void UpdateChasing();

    void UpdateSkillMoveList(float animationTime);

    // Returns the last key's displacement less what has been applied of the current key.
    Vec3 GetDeltaPosition_FirstToLast() const;

    // The template sets these. The keys are in order of time, and each holds the displacement since the one before.
    std::vector<SkillMoveInfo> m_sSkillMoveInfoList;

    // The offsets are in world space. Otherwise they turn with the owner.
    bool m_isUseRelative = false;

    // The move pushes the opponent. Otherwise it passes through them.
    bool m_isMoveColliderActor = false;

    // The move is a chase, at the owner's run speed or at its own.
    bool m_isApproching = false;
    bool m_useApprochingSpeed = false;
    float m_approchingSpeed = 1; // metres a second

    FIELDS_OF(SkillMove, SkillEffectBase, m_sSkillMoveInfoList, m_isUseRelative, m_isMoveColliderActor, m_isApproching,
              m_useApprochingSpeed, m_approchingSpeed)

private:
    Saved<SkillMoveMemento> m_state{this};

    std::span<const SkillMoveInfo> Keys() const;
    Vec3 WorldOffset(const SkillMoveInfo& key) const;
    bool HasChaseEnded() const;
    void StepTowards(Vec3 goal);
    void Apply(Vec3 step);

    float m_animationFrame = 0;
};
