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
    const auto index = size_t(m_state.index);
    if (!owner || !owner->movement || index >= m_sSkillMoveInfoList.size() ||
        FloatCompare::GreaterOrEqualTo(animationTime, 1) || FloatCompare::LessOrEqualTo(m_time, 0))
        return;
    const SkillMoveToTargetInfo& key = m_sSkillMoveInfoList[index];
    const float previousKeyTime = index > 0 ? m_sSkillMoveInfoList[index - 1].normalizedTime : 0;

    if (const auto progress = MoveSteps::Progress(previousKeyTime, key.normalizedTime, animationTime)) {
        const Vec3 reached = m_state.isApplyTimeOnly ? AdvanceTimed() : m_state.direction * (*progress * key.amount);
        MoveSteps::Apply(*owner, reached - std::exchange(m_state.lastPos, reached),
                         m_isMoveColliderActor ? MoveSteps::Opponent::Push : MoveSteps::Opponent::Ignore);
    }
    if (!m_state.isApplyTimeOnly && FloatCompare::LessThan(key.normalizedTime, animationTime)) {
        ++m_state.index;
        m_state.lastPos = {};
    }
}

// Returns the displacement that the timed mode has reached in this frame.
Vec3 SkillMoveToTarget::AdvanceTimed()
{
    m_state.accumulatedTime += Time::deltaTime();
    if (FloatCompare::GreaterThan(m_state.accumulatedTime, m_time))
        return m_state.lastPos;
    return m_state.direction * m_state.distance * (m_state.accumulatedTime / m_time);
}
