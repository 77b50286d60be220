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
    m_animationFrame = animationFrame;
    SetNormalizeTime();
}

void SkillMove::SetSkillMoveInfo(std::span<const SkillMoveInfo> keys)
{
    m_state.skillMoveInfoList.clear();
    for (const SkillMoveInfo& key : keys)
        if (!m_state.skillMoveInfoList.push_back(key))
            return Log::Warning("The move {} is set to {} keys, and has room for {}", object->name, keys.size(),
                                SkillMoveMemento::MaxKeys);
    SetNormalizeTime();
}

void SkillMove::SetNormalizeTime()
{
    const auto setTime = [this](SkillMoveInfo& key) {
        key.fNormalizedTime = FrameToTime(key.fFrame, m_animationFrame);
    };
    std::ranges::for_each(m_sSkillMoveInfoList, setTime);
    std::ranges::for_each(m_state.skillMoveInfoList, setTime);
}

std::span<const SkillMoveInfo> SkillMove::Keys() const
{
    const auto& set = m_state.skillMoveInfoList;
    return set.empty() ? std::span(m_sSkillMoveInfoList) : std::span(set.begin(), set.end());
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
        // A skill that loops without end doesn't reset its moves.
        if (IsNewPass(animationTime))
            Reset();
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
    Actor& owner = *Owner();
    const auto reachedOf = [&](const SkillMoveInfo& key, float progress) {
        // When the owner turns about, what has been applied counts as mirrored, so the rest goes the new way.
        if (!m_isUseRelative && owner.currentDir() != m_state.currentDirection) {
            m_state.currentDirection = owner.currentDir();
            m_state.lastPos = -m_state.lastPos;
        }
        return WorldOffset(key) * progress;
    };
    if (const auto step = MoveSteps::Advance(Keys(), &SkillMoveInfo::fNormalizedTime, m_state.skillMoveIndex,
                                             m_state.lastPos, animationTime, reachedOf))
        Apply(*step);
}

void SkillMove::Apply(Vec3 step)
{
    MoveSteps::Apply(*Owner(), step, m_isMoveColliderActor ? MoveSteps::Opponent::Push : MoveSteps::Opponent::Ignore);
}

Vec3 SkillMove::GetDeltaPosition_FirstToLast() const
{
    const std::span<const SkillMoveInfo> keys = Keys();
    if (keys.empty() || !Owner())
        return {};
    const SkillMoveInfo& last = keys.back();
    const float previousKeyTime = keys.size() > 1 ? keys[keys.size() - 2].fNormalizedTime : 0;
    if (!MoveSteps::Progress(previousKeyTime, last.fNormalizedTime, 1))
        return {};

    // Between two casts, `lastPos` is what the earlier one has applied.
    return IsRunning() ? WorldOffset(last) - m_state.lastPos : WorldOffset(last);
}

void SkillMove::SetChasing()
{
    Actor* owner = Owner();
    const Skill* skill = GetSkill();
    if (!owner || !owner->movement || !skill || !skill->SkillTargetPosition())
        return;

    const Vec3 goal = skill->SkillTargetPosition()->TargetPosition();
    owner->movement->SetDestination(goal);
    owner->LookAt(goal - owner->position());

    const float speed = m_useApprochingSpeed ? m_approchingSpeed : owner->RunSpeed();
    m_state.startTime = ChaseClock();
    m_state.timeToReach = FloatCompare::Equal(speed, 0) ? INFINITY : Length(goal - owner->position()) / speed * 1.5f;
}

void SkillMove::UpdateChasing()
{
    if (m_useApprochingSpeed)
        Owner()->movement->SetSpeed(m_approchingSpeed);
    if (!HasChaseEnded())
        StepTowards(GetSkill()->SkillTargetPosition()->TargetPosition());
    else if (Skill* skill = GetSkill())
        skill->CancelSkill(false, false);
    else
        EndEffect();
}

void SkillMove::StepTowards(Vec3 goal)
{
    Actor& owner = *Owner();
    const Vec3 way = Scale(goal - owner.position(), {1, 0, 1});
    const float speed = m_useApprochingSpeed ? m_approchingSpeed : owner.RunSpeed();
    Apply(Normalize(way) * std::min(Length(way), speed * Time::deltaTime()));
}

// The steering knows the goal too, but no snapshot keeps what it knows.
bool SkillMove::HasChaseEnded() const
{
    const Skill* skill = GetSkill();
    const SetTargetPosition* goal = skill ? skill->SkillTargetPosition() : nullptr;
    return !goal || Owner()->IsAtPosition(goal->TargetPosition()) ||
           FloatCompare::GreaterThan(ChaseClock() - m_state.startTime, m_state.timeToReach);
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
    }
    if (!m_isMoveColliderActor)
        owner->movement->ActiveCollider(true);
}
