#include "battle/skillfx/actor/SkillEffectAnimationSpeed.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"

REGISTER(SkillEffectAnimationSpeed);

// A cast that a rollback took back must leave nothing to the next one.
void SkillEffectAnimationSpeed::Reset()
{
    SkillEffectBase::Reset();
    m_state = {};
}

void SkillEffectAnimationSpeed::StartEffect()
{
    m_state.authData.clear();
    ApplyOptions(true);
    m_state.callBackID =
        InGameManager::Instance()->SimulationCallback()->AddSimulationCallback(m_duration, [self = Ref(this)] {
            if (self)
                self->ApplyOptions(false);
        });
}

void SkillEffectAnimationSpeed::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (m_state.callBackID != -1)
        InGameManager::Instance()->SimulationCallback()->ExecuteCallBack(m_state.callBackID);
    ApplyOptions(false);
    m_state.callBackID = -1;
}

void SkillEffectAnimationSpeed::ApplyOptions(bool set)
{
    ApplyActor(Owner(), set, m_isApplySelf);
    ApplyEnemies(set, m_isApplyEnemies);
}

void SkillEffectAnimationSpeed::ApplyActor(Actor* actor, bool enable, bool apply)
{
    if (!actor)
        return;
    AnimationSpeedAuth* entry = std::ranges::find(m_state.authData, actor->entityID(), &AnimationSpeedAuth::entityID);
    const bool hasEntry = entry != m_state.authData.end();
    if (apply && enable) {
        const AnimationSpeedAuth auth =
            actor->animationDriver->SetSpeedProcedural(m_fSpeed, AnimationSpeedAuth::Priority::low, actor->entityID());
        if (hasEntry)
            *entry = auth;
        else
            m_state.authData.push_back(auth);
    } else if (apply && hasEntry) {
        actor->animationDriver->RestoreSpeed(*entry);
    }
    actor->RefreshSkillEffectAnimationSpeed();
}

void SkillEffectAnimationSpeed::ApplyEnemies(bool enable, bool apply)
{
    Actor* owner = Owner();
    if (!owner || !owner->Target() || dynamic_cast<const Pet*>(owner))
        return;
    const bool isUnbounded = SquaredLength(m_applyEnemyBound) < 1e-10f;
    if (!enable || isUnbounded || IsInEnemyBound(*owner->Target()))
        ApplyActor(owner->Target(), enable, apply);
}

bool SkillEffectAnimationSpeed::IsInEnemyBound(const Actor& target) const
{
    const auto isWithin = [](float value, float middle, float size) {
        return FloatCompare::GreaterOrEqualTo(value, middle - size / 2) &&
               FloatCompare::LessOrEqualTo(value, middle + size / 2);
    };
    const Vec3 own = Owner()->position();
    const Vec3 other = target.position();
    return isWithin(other.x, own.x, m_applyEnemyBound.x) && isWithin(other.z, own.z, m_applyEnemyBound.z);
}
