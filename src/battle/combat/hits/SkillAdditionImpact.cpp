#include "battle/combat/hits/SkillAdditionImpact.h"

#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/projectiles/ProjectileManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/skillfx/interface/SoundEffects.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"
#include "core/pool/ObjectPoolManager.h"
#include "core/time/SyncClock.h"

REGISTER(SkillAdditionImpact);

void SkillAdditionImpact::OnCreated()
{
    m_skillImpactInfo = object->FindBelow<SkillImpactInfo>();
    m_skillEffectList = {m_skillImpactInfo, object->FindBelow<SkillEffectRandomSound>(),
                         object->FindBelow<SkillEffectCreateTemplate>()};
    std::erase_if(m_skillEffectList, [](const SkillEffectBase* effect) { return !effect; });
}

void SkillAdditionImpact::InitData(Actor* owner, Actor* attacker, ::Skill* skill, int32_t effectIndex,
                                   HitCallback onHit)
{
    Reset();
    m_owner = owner;
    Attacker = attacker;
    attachFrame = SyncClock::current->m_currentFrame;
    lastNamedFrame = attachFrame;
    transform->SetParent(owner->transform, Keep::Local);
    transform->ResetLocal();
    if (SyncClock::current->m_enableSync)
        ProjectileManager::Instance()->KeepAdditionImpact(this);

    for (SkillEffectBase* effect : m_skillEffectList)
        effect->SetOwner(owner);
    if (SkillImpactInfo* impact = m_skillImpactInfo) {
        impact->ResetForReuse();
        impact->SetOwner(attacker);
        impact->SetSkill(skill);
        impact->MainTarget = owner;
        impact->onHit = std::move(onHit);
        impact->IsCollisionCheckAtImpactPosition = true;
        impact->m_additionImpact = this;
    }
    for (SkillEffectBase* effect : m_skillEffectList) {
        effect->m_effectIndex = ++effectIndex;
        effect->m_fStartFrame = 0;
        effect->m_fEndFrame = 1;
        effect->Initialize(1);
        effect->Reset();
    }
}

void SkillAdditionImpact::LocalUpdate()
{
    if (!CheckReady() || !StateCheck())
        return;
    m_state.start = true;

    // The volume's test ends the follow-up, but the sound and the effect must still start from the target.
    m_isStarting = true;
    for (SkillEffectBase* effect : m_skillEffectList) {
        // Only the volume is saved. A rollback over the strike has left the others started.
        effect->Reset();
        effect->UpdateEffect(0.0f);
    }
    m_isStarting = false;
    if (!IsHeld())
        EndSkillAdditionImpact();
}

bool SkillAdditionImpact::CheckReady()
{
    m_state.skillAdditionImpactReady |= IsOwnerBouncing();
    return m_state.skillAdditionImpactReady;
}

bool SkillAdditionImpact::StateCheck() const
{
    return !m_state.start && IsOwnerBouncing();
}

bool SkillAdditionImpact::IsOwnerBouncing() const
{
    return m_owner && m_owner->animationDriver && m_owner->animationDriver->IsBouncing();
}

bool SkillAdditionImpact::IsHeld() const
{
    return m_owner && m_owner->SkillAdditionImpactEffect() == this;
}

void SkillAdditionImpact::EndSkillAdditionImpact()
{
    if (IsHeld())
        m_owner->SetSkillAdditionImpactEffect(nullptr);
    if (m_isStarting)
        return;
    if (SyncClock::current->m_enableSync)
        object->SetActive(false);
    else
        ReturnToPool();
}

void SkillAdditionImpact::FollowOwnerState()
{
    object->SetActive(IsHeld());
}

void SkillAdditionImpact::ReturnToPool()
{
    if (!m_owner)
        return;
    if (IsHeld())
        m_owner->SetSkillAdditionImpactEffect(nullptr);
    m_owner = nullptr;
    ReturnRingBuffer();
    ObjectPoolManager::ReturnSceneObject(object);
}

Skill* SkillAdditionImpact::OwnerSkill() const
{
    return m_skillImpactInfo ? m_skillImpactInfo->GetSkill() : nullptr;
}

void SkillAdditionImpact::Serialize()
{
    if (m_skillImpactInfo)
        m_skillImpactInfo->Serialize();
    SaveStates();
}

void SkillAdditionImpact::DeSerialize()
{
    FollowOwnerState();
    if (m_skillImpactInfo)
        m_skillImpactInfo->DeSerialize();
    RestoreStates();
}

void SkillAdditionImpact::ReturnRingBuffer()
{
    if (m_skillImpactInfo)
        m_skillImpactInfo->ReturnRingBuffer();
    ReturnRings();
}
