#include "battle/skillfx/move/SkillMove.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/movement/SteeringBehavior.h"
#include "battle/combat/skills/FrameToTime.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/move/MoveSteps.h"
#include "battle/skillfx/move/SetTargetPosition.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/base/Log.h"

REGISTER(SkillMove);

// A duel times the chase by its simulated frames, since the engine's clock differs between the two clients.
static float ChaseClock()
{
    return float(SyncClock::current->m_enableSync ? Time::realtimeSinceStartup() : Time::time());
}

void SkillMove::Initialize(float animationFrame)
{
    if (m_sSkillMoveInfoList.size() > SkillMoveMemento::MaxKeys)
        Log::Warning("The move {} has more than {} keys, and ignores the rest", object->name,
                     SkillMoveMemento::MaxKeys);
    m_animationFrame = animationFrame;
    SetSkillMoveInfo(m_sSkillMoveInfoList);
}

void SkillMove::SetSkillMoveInfo(std::span<const SkillMoveInfo> keys)
{
    m_state.skillMoveInfoList.clear();
    for (const SkillMoveInfo& key : keys)
        m_state.skillMoveInfoList.push_back(key);
    SetNormalizeTime();
}

void SkillMove::SetNormalizeTime()
{
    for (SkillMoveInfo& key : m_state.skillMoveInfoList)
        key.fNormalizedTime = FrameToTime(key.fFrame, m_animationFrame);
}

void SkillMove::Release()
{
    SkillEffectBase::Release();
    m_sSkillMoveInfoList.clear();
    m_state.skillMoveInfoList.clear();
}

void SkillMove::Run()
{
    Actor* owner = Owner();
    if (!owner)
        return;
    SkillEffectBase::Run();
    m_state.skillMoveIndex = 0;
    m_state.lastPos = {};
    m_state.currentDirection = owner->currentDir();
    if (!owner->movement)
        return;
    if (!m_isMoveColliderActor)
        owner->movement->ActiveCollider(false);
    if (m_isApproching)
        SetChasing();
}

void SkillMove::Reset()
{
    SkillEffectBase::Reset();
    m_state.skillMoveIndex = 0;
    m_state.lastPos = {};
}

void SkillMove::UpdateEffect(float animationTime)
{
    if (!Owner() || !Owner()->movement)
        return;
    if (m_isApproching) {
        if (!IsDirty())
            UpdateChasing();
    } else if (FloatCompare::LessThan(animationTime, 1)) {
        UpdateSkillMoveList(animationTime);
        m_timeline.previousTime = animationTime;
    }
}

Vec3 SkillMove::WorldOffset(const SkillMoveInfo& key) const
{
    return m_isUseRelative ? key.vPos : Owner()->TransformVector(key.vPos);
}

void SkillMove::UpdateSkillMoveList(float animationTime)
{
    const auto& keys = m_state.skillMoveInfoList;
    const auto index = size_t(m_state.skillMoveIndex);
    if (index >= keys.size())
        return;
    const SkillMoveInfo& key = keys[index];
    const float previousKeyTime = index > 0 ? keys[index - 1].fNormalizedTime : 0;

    if (const auto progress = MoveSteps::Progress(previousKeyTime, key.fNormalizedTime, animationTime)) {
        Actor& owner = *Owner();

        // When the owner turns about, what has been applied counts as mirrored, so the rest goes the new way.
        if (!m_isUseRelative && owner.currentDir() != m_state.currentDirection) {
            m_state.currentDirection = owner.currentDir();
            m_state.lastPos = -m_state.lastPos;
        }
        const Vec3 reached = WorldOffset(key) * *progress;
        MoveSteps::Apply(owner, reached - std::exchange(m_state.lastPos, reached),
                         m_isMoveColliderActor ? MoveSteps::Opponent::Push : MoveSteps::Opponent::Ignore);
    }
    if (FloatCompare::LessThan(key.fNormalizedTime, animationTime)) {
        ++m_state.skillMoveIndex;
        m_state.lastPos = {};
    }
}

Vec3 SkillMove::GetDeltaPosition_FirstToLast() const
{
    const auto& keys = m_state.skillMoveInfoList;
    if (keys.empty() || !Owner())
        return {};
    const SkillMoveInfo& last = keys[keys.size() - 1];
    const float previousKeyTime = keys.size() > 1 ? keys[keys.size() - 2].fNormalizedTime : 0;
    return MoveSteps::Progress(previousKeyTime, last.fNormalizedTime, 1) ? WorldOffset(last) - m_state.lastPos : Vec3{};
}

void SkillMove::SetChasing()
{
    Actor* owner = Owner();
    const Skill* skill = GetSkill();
    if (!owner || !owner->movement || !skill || !skill->SkillTargetPosition())
        return;

    const Vec3 goal = skill->SkillTargetPosition()->TargetPosition();
    owner->movement->SetDestination(goal);
    if (AI::SteeringBehavior* steering = owner->movement->steering()) {
        steering->SetTargetPosition(goal);
        steering->ArriveOn();
    }
    owner->LookAt(goal - owner->position());

    const float speed = m_useApprochingSpeed ? m_approchingSpeed : owner->RunSpeed();
    m_state.startTime = ChaseClock();
    m_state.timeToReach = FloatCompare::Equal(speed, 0) ? INFINITY : Length(goal - owner->position()) / speed * 1.5f;
}

void SkillMove::UpdateChasing()
{
    Actor* owner = Owner();
    const Skill* skill = GetSkill();
    if (!owner || !skill || !skill->SkillTargetPosition())
        return EndEffect();
    if (m_useApprochingSpeed)
        owner->movement->SetSpeed(m_approchingSpeed);
    if (owner->IsReachedMovementTarget() ||
        FloatCompare::GreaterThan(ChaseClock() - m_state.startTime, m_state.timeToReach))
        EndEffect();
}

void SkillMove::EndEffect()
{
    SkillEffectBase::EndEffect();
    Actor* owner = Owner();
    if (!owner || !owner->movement)
        return;

    if (m_isApproching) {
        owner->movement->SetSpeed(owner->RunSpeed());
        owner->movement->ClearDestination();
        if (AI::SteeringBehavior* steering = owner->movement->steering()) {
            steering->SetTargetPosition(owner->position());
            steering->ArriveOff();
        }
        if (Skill* skill = GetSkill())
            skill->CancelSkill(false, false);
    }
    if (!m_isMoveColliderActor)
        owner->movement->ActiveCollider(true);
}
