// Where a cast stands on its timeline, and what that allows.
#include "battle/combat/controllers/Battle.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"
#include "core/ids/tables.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "data/tables/battle/GameInfoModeTable.h"

static bool IsInWindow(float time, float start, float end)
{
    return FloatCompare::LessOrEqualTo(start, time) && FloatCompare::LessOrEqualTo(time, end);
}

float Skill::NormalizedTime() const
{
    return m_state.normalizedTime - CurrentLoopCount();
}

// The time source reads -1 until it starts, which is no pass.
int32_t Skill::CurrentLoopCount() const
{
    return m_isLoop ? std::max(FloatConvert::FloorToInt(m_state.normalizedTime), 0) : 0;
}

bool Skill::IsEndLoop() const
{
    return TotalLoopCount() != -1 && TotalLoopCount() < CurrentLoopCount();
}

bool Skill::IsLastLoopSkill() const
{
    return TotalLoopCount() != -1 && CurrentLoopCount() >= TotalLoopCount();
}

bool Skill::IsIncreasedLoopCount() const
{
    return TotalLoopCount() != -1 &&
           FloatConvert::FloorToInt(m_state.normalizedTime) > FloatConvert::FloorToInt(m_state.prevNormalizedTime);
}

const Skill::Action* Skill::currentAction() const
{
    const auto index = size_t(m_state.currentSkillAction);
    return index < m_skillActions.size() ? &m_skillActions[index] : nullptr;
}

bool Skill::IsOwnerInMaxMode() const
{
    const Actor* owner = Owner();
    return owner && owner->HasCondition(ActorConditions::MaxMode);
}

// The max mode ends moves sooner, but no jump before the fighter has landed. Nobody walks, rolls or guards in the air.
bool Skill::IsEndedEarly() const
{
    return IsOwnerInMaxMode() && (!Owner()->movement || Owner()->movement->isGrounded());
}

float Skill::ExtraAnimationTime() const
{
    const bool isEarly = IsEndedEarly() && FloatCompare::GreaterThan(m_maxModeExtraAnimationTime, 0);
    return isEarly ? m_maxModeExtraAnimationTime : m_state.extraAnimationTime;
}

float Skill::GuardCancelTime() const
{
    const bool isEarly = IsEndedEarly() && FloatCompare::GreaterThan(m_maxModeGuardCancelTime, 0);
    return isEarly ? m_maxModeGuardCancelTime : m_guardCancelAnimationTime;
}

float Skill::PreInputStartTime() const
{
    if (IsOwnerInMaxMode() && FloatCompare::GreaterThan(m_maxModePreInputTime, 0))
        return m_maxModePreInputTime;
    const Action* action = currentAction();
    return action ? action->m_preInputStartTime : 1;
}

float Skill::PreInputEndTime() const
{
    const Action* action = currentAction();
    return action ? action->m_preInputEndTime : 1;
}

bool Skill::IsAvailableMoving() const
{
    return FloatCompare::GreaterOrEqualTo(NormalizedTime(), ExtraAnimationTime());
}

bool Skill::IsGuardCancelTime() const
{
    return FloatCompare::GreaterOrEqualTo(NormalizedTime(), GuardCancelTime());
}

bool Skill::IsOverEndFrame() const
{
    const Action* action = currentAction();
    return action && FloatCompare::GreaterOrEqualTo(NormalizedTime(), action->m_endTime);
}

bool Skill::IsOverPreInputStartFrame() const
{
    const Action* action = currentAction();
    return action && FloatCompare::GreaterOrEqualTo(NormalizedTime(), action->m_preInputStartTime);
}

bool Skill::isAvailablePreInputFromTemplate() const
{
    const float time = NormalizedTime();
    return FloatCompare::LessThan(PreInputStartTime(), time) && FloatCompare::LessThan(time, PreInputEndTime());
}

// A skill that answers a successful guard can't be interrupted for a share of the way to its first hit.
bool Skill::isDamageCancel() const
{
    using Settings = TableData::GameInfoModeTable;
    if (!m_isDamageCancel)
        return false;

    // The frames of a practice start over in the middle of the fight.
    float start = m_damageCancelStartNormalize;
    const Battle* battle = Owner() ? Owner()->battle.Get() : nullptr;
    const int32_t sinceGuard = battle ? SyncClock::current->m_currentFrame - battle->LastGuardFrame() : -1;
    if (sinceGuard >= 0 && sinceGuard <= Settings::GetInt(GameInfoModeType::GuardSuccessCheckFrame)) {
        const Fixed64 share = Settings::GetFloat(IsCombo() ? GameInfoModeType::GuardSuccessCancelFrameAddCombo
                                                           : GameInfoModeType::GuardSuccessCancelFrameAdd);
        start = std::max(start, float(DivideOr(FirstImpactFrame(), SkillAnimationTotalFrame(), 0) * share));
    }
    return IsInWindow(m_state.lastNormalized, start, m_damageCancelEndNormalize);
}

bool Skill::isIgnoreDominantSkillCancel() const
{
    return m_ignoreDominantSkillCancel && IsInWindow(m_state.lastNormalized, m_ignoreDominantSkillCancelStartNormalize,
                                                     m_ignoreDominantSkillCancelEndNormalize);
}
