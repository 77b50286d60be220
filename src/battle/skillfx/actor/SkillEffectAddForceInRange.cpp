#include "battle/skillfx/actor/SkillEffectAddForceInRange.h"

#include "battle/combat/ToolsBattle.h"
#include "battle/combat/movement/CharacterMoveController.h"
#include "core/math/FloatCompare.h"

REGISTER(SkillEffectAddForceInRange);

void SkillEffectAddForceInRange::Release()
{
    SkillEffectBase::Release();
    m_state = {};
}

Vec3 SkillEffectAddForceInRange::pivot() const
{
    return Owner()->position() + Owner()->TransformDirection(m_localOffset);
}

float SkillEffectAddForceInRange::SearchRadius() const
{
    return m_type == Type::Box ? std::max({m_boxSize.x, m_boxSize.y, m_boxSize.z}) : m_radius;
}

float SkillEffectAddForceInRange::Strength() const
{
    float strength = m_force;
    const float length = EndNormalizedTime() - StartNormalizedTime();
    if (m_isLoop && IsLoopSkill() && length != 0)
        strength += (m_timeline.previousTime - StartNormalizedTime()) / length * m_forceAccel;
    return FloatCompare::LessThan(strength, 0) ? 0 : strength;
}

// A cast that a rollback took back must leave nothing to the next one.
void SkillEffectAddForceInRange::Reset()
{
    SkillEffectBase::Reset();
    m_state = {};
}

void SkillEffectAddForceInRange::StartEffect()
{
    m_state = {};
}

void SkillEffectAddForceInRange::UpdateEffect()
{
    if (!Owner())
        return;
    const Vec3 point = pivot();
    Ombrine::Tools::FindActorInRange(Owner(), point, SearchRadius(), m_found, m_targetLayer);
    m_state.m_targets.clear();
    for (Actor* fighter : m_found) {
        m_state.m_targets.push_back(fighter);
        Pull(*fighter, point, Strength());
    }
}

void SkillEffectAddForceInRange::Pull(Actor& fighter, Vec3 point, float strength)
{
    Movement& movement = *fighter.movement;
    movement.SetUseGravityWeight(true);

    if (!m_resetForce || m_state.m_InitializeActors.Contains(&fighter)) {
        movement.ResetForce();
    } else {
        if (dynamic_cast<CharacterMoveController*>(&movement))
            movement.AddForce(-movement.VelocityInput());
        m_state.m_InitializeActors.push_back(&fighter);
    }

    // A stronger pull would carry the fighter past the point, and back again in the next step.
    const Vec3 way = Scale(point - fighter.position(), {1, 0, 1});
    movement.AddForce(Normalize(way) * std::min(strength, Length(way) / movement.deltaTime()));
}

void SkillEffectAddForceInRange::EndEffect()
{
    SkillEffectBase::EndEffect();
    for (Actor* fighter : m_state.m_targets)
        if (fighter)
            fighter->movement->SetForce({});

    // A later cast that is cancelled before it pulls must not stop these fighters again.
    m_state.m_targets.clear();
}
