#include "battle/skillfx/linked/SkillEffectLinkedSkill.h"

#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/combat/skills/SkillPath.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "battle/skillfx/linked/SkillEffectInputKeyHoldLinkedSkill.h"
#include "battle/skillfx/linked/SkillEffectInputKeyLinkedSkill.h"
#include "battle/skillfx/linked/SkillLink.h"
#include "core/math/FloatCompare.h"
#include "core/time/SyncClock.h"

REGISTER(SkillEffectLinkedSkill);

void SkillEffectLinkedSkill::StartEffect()
{
    SkillImpactInfo::StartEffect();
    if (!IsHitDirty() && m_forceLink && IsInLastPass())
        CastLink();
}

void SkillEffectLinkedSkill::UpdateEffect()
{
    SkillImpactInfo::UpdateEffect();
    if (!CheckImpact(transform->Position()) && m_loopTriggerLinkedSkill && IsInLastPass())
        CastLink();
}

bool SkillEffectLinkedSkill::IsInLastPass() const
{
    return !IsLoopSkill() || isLastLoopSkill();
}

bool SkillEffectLinkedSkill::ProcessImpact(Transform* colliderTransform)
{
    // A pet's volume touches nothing of the fight.
    if (dynamic_cast<Pet*>(Owner()) || CheckProjectileCollision(colliderTransform))
        return false;
    Actor* target = colliderTransform->object->FindAbove<Actor>();
    if (!target || !ProcessHit(target) || m_loopTriggerLinkedSkill)
        return false;

    if (onHit) {
        m_state.collidedList.push_back(target->object.Get());
        onHit(target, GetSkill(), this);
    }
    if (!target->IsCancelRigid())
        CastLink();
    return true;
}

void SkillEffectLinkedSkill::CastLink()
{
    const auto cast = [](SkillEffectLinkedSkill& effect) {
        effect.CastingLinkedSkill(effect.Owner(), effect.GetSkill(), GetLinkedSkill(effect.Owner(), effect.GetSkill()));
    };
    SimulationCallBackManager* callbacks = InGameManager::Instance()->SimulationCallback();
    const bool isPetInDuel = SyncClock::current->m_enableSync && dynamic_cast<Pet*>(Owner());
    if (m_forceLink || FloatCompare::LessOrEqualTo(m_hitDelayTimeAttacker, 0) || !callbacks || isPetInDuel)
        return cast(*this);

    callbacks->AddSimulationCallback(m_hitDelayTimeAttacker, [cast, self = Ref<SkillEffectLinkedSkill>(this)] {
        if (self)
            cast(*self);
    });
}

Skill* SkillEffectLinkedSkill::GetLinkedSkill(Actor* actor, Skill* skill)
{
    return actor && skill ? skill->m_linkedSkill.Get() : nullptr;
}

void SkillEffectLinkedSkill::CastingLinkedSkill(Actor* user, Skill* currentSkill, Skill* linkedSkill)
{
    if (!TryLink(user, currentSkill, linkedSkill))
        return;
    if (m_forceOwnerLink)
        ForceOwnerLink();
    if (m_forcePetLink)
        ForcePetLink();
}

bool SkillEffectLinkedSkill::TryLink(Actor* user, Skill* currentSkill, Skill* linkedSkill) const
{
    if (currentSkill && (currentSkill->InputKeyLinkedHoldSkill ||
                         (currentSkill->InputKeyLinkedSkill && currentSkill->InputKeyLinkedSkill->IsKeyInput())))
        return false;
    return SkillLink::Follow(user, currentSkill, linkedSkill,
                             m_loopTriggerLinkedSkill ? SkillLink::Loop::NeedsTargetPosition
                                                      : SkillLink::Loop::Allowed);
}

// Walks the pet's owner to the end of their chain, leaving each skill at most once.
void SkillEffectLinkedSkill::ForceOwnerLink()
{
    auto* pet = dynamic_cast<Pet*>(Owner());
    Actor* master = pet ? pet->Owner() : nullptr;
    if (!master || SyncClock::current->m_enableSync)
        return;
    SkillPath path;
    for (Skill* skill = master->currentSkill(); path.Enter(skill); skill = master->currentSkill())
        if (!skill->m_linkedSkill || !TryLink(master, skill, skill->m_linkedSkill))
            return;
}

void SkillEffectLinkedSkill::ForcePetLink()
{
    Actor* owner = Owner();
    if (!owner || (owner->currentSkill() && owner->currentSkill()->m_linkedSkill))
        return;
    for (Pet* pet : owner->m_petList)
        if (pet)
            TryLink(pet, pet->currentSkill(), nullptr);
}
