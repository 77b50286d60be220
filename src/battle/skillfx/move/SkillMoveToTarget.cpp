#include "battle/skillfx/move/SkillMoveToTarget.h"

#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/FrameToTime.h"
#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/move/MoveSteps.h"
#include "core/time/Time.h"

REGISTER(SkillMoveToTarget);

void SkillMoveToTarget::Initialize(float animationFrame)
{
    for (SkillMoveToTargetInfo& key : m_sSkillMoveInfoList)
        key.normalizedTime = FrameToTime(key.frame, animationFrame);
}

void SkillMoveToTarget::Release()
{
    SkillEffectBase::Release();
    m_sSkillMoveInfoList.clear();
}

void SkillMoveToTarget::Run()
{
    if (!Owner())
        return;
    SkillEffectBase::Run();
    ResetProperty();
}

void SkillMoveToTarget::ResetProperty()
{
    const Actor* owner = Owner();
    m_state = {.direction = owner->transform->Forward()};
    if (!owner->Target())
        return;
    const Vec3 way = owner->Target()->position() - owner->position();
    m_state.direction = Normalize(way);
    m_state.distance = Length(way);
    m_state.isApplyTimeOnly = m_isApplyTime;
}

void SkillMoveToTarget::UpdateEffect(float animationTime)
{
    Actor* owner = Owner();
    if (!owner || !owner->movement || FloatCompare::GreaterOrEqualTo(animationTime, 1) ||
        FloatCompare::LessOrEqualTo(m_time, 0))
        return;
    const auto step = m_state.isApplyTimeOnly ? AdvanceTimed(animationTime) : AdvanceKeyed(animationTime);
    if (step)
        MoveSteps::Apply(*owner, *step,
                         m_isMoveColliderActor ? MoveSteps::Opponent::Push : MoveSteps::Opponent::Ignore);
}

std::optional<Vec3> SkillMoveToTarget::AdvanceKeyed(float animationTime)
{
    if (IsNewPass(animationTime)) {
        m_state.index = 0;
        m_state.lastPos = {};
    }
    if (IsLoopSkill())
        m_timeline.previousTime = animationTime;

    return MoveSteps::Advance<SkillMoveToTargetInfo>(m_sSkillMoveInfoList, &SkillMoveToTargetInfo::normalizedTime,
                                                     m_state.index, m_state.lastPos, animationTime,
                                                     [this](const SkillMoveToTargetInfo& key, float progress) {
                                                         return m_state.direction * (progress * key.amount);
                                                     });
}

// The first key only says whether there is a move at all.
std::optional<Vec3> SkillMoveToTarget::AdvanceTimed(float animationTime)
{
    if (m_sSkillMoveInfoList.empty() ||
        !MoveSteps::Progress(0, m_sSkillMoveInfoList.front().normalizedTime, animationTime))
        return std::nullopt;
    m_state.accumulatedTime += Time::deltaTime();
    if (FloatCompare::GreaterThan(m_state.accumulatedTime, m_time))
        return Vec3{};
    const Vec3 reached = m_state.direction * m_state.distance * (m_state.accumulatedTime / m_time);
    return reached - std::exchange(m_state.lastPos, reached);
}
