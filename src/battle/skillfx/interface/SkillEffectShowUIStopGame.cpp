#include "battle/skillfx/interface/SkillEffectShowUIStopGame.h"

#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"
#include "core/time/Time.h"
#include "engine/animation/Animator.h"

REGISTER(SkillEffectShowUIStopGame);

void SkillEffectShowUIStopGame::Initialize(float animationFrame)
{
    SkillEffectBase::Initialize(animationFrame);
    MeasureClips();
}

void SkillEffectShowUIStopGame::MeasureClips()
{
    const SceneObject* unit = m_knowsClips ? nullptr : UnitTemplate();
    if (!unit)
        return;
    m_knowsClips = true;
    for (const Animator* animator : unit->FindAllBelow<Animator>(Which::All))
        for (const AnimationClip* clip : animator->now.clips)
            if (clip)
                m_clipLength = std::max(m_clipLength, clip->length);
}

void SkillEffectShowUIStopGame::Reset()
{
    SkillEffectBase::Reset();
    m_state = {};
}

void SkillEffectShowUIStopGame::StartEffect()
{
    if (GetSkill())
        GetSkill()->SetStopCastingEffect(true);
    m_state.use = true;
    MeasureClips();
    ShowUnit();
}

// Outside a duel the unit may also end the stop by hiding itself.
bool SkillEffectShowUIStopGame::IsOver() const
{
    if (!FloatCompare::Equal(StopLength(), 0) && FloatCompare::LessThan(StopLength(), m_state.time))
        return true;
    return !SyncClock::current->m_enableSync && m_ui && !m_ui->IsActiveInHierarchy();
}

void SkillEffectShowUIStopGame::UpdateEffect(float animationTime)
{
    SkillEffectBase::UpdateEffect(animationTime);
    if (!m_state.use)
        return;
    if (IsOver()) {
        End();
        return;
    }

    m_state.time += Time::unscaledDeltaTime();
    float& waited = m_state.actorStopAnimationDelayTime;
    if (FloatCompare::LessThan(waited, 0))
        return;
    if (FloatCompare::LessOrEqualTo(m_actorStopAnimationDelay, waited)) {
        // A freeze without an end would never let the skill's time reach this effect's end.
        if (!FloatCompare::Equal(StopLength(), 0))
            ActorSetSpeed(0);
        waited = -1;
    } else {
        waited += Time::unscaledDeltaTime();
    }
}

void SkillEffectShowUIStopGame::ActorSetSpeed(float speed)
{
    if (!Owner())
        return;
    for (Actor* fighter : {Owner(), Owner()->Target()})
        if (fighter)
            fighter->animationDriver->SetSpeed(speed);
}

void SkillEffectShowUIStopGame::End()
{
    m_state.use = false;
    if (GetSkill())
        GetSkill()->SetStopCastingEffect(false);
    EndUnit();
    if (!Owner())
        return;
    for (Actor* fighter : {Owner(), Owner()->Target()})
        if (fighter)
            fighter->animationDriver->RefreshSpeed();
}

void SkillEffectShowUIStopGame::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_state.use)
        End();
}

void SkillEffectShowUIStopGame::DeSerialize()
{
    SkillEffectBase::DeSerialize();
    if (!m_state.use)
        ReturnUnit();
}
