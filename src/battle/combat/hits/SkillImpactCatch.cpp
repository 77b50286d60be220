#include "battle/combat/hits/SkillImpactCatch.h"

#include "app/messages/MessageDispatcher.h"
#include "battle/combat/PreloadPool.h"
#include "battle/combat/hits/CatchActor.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"
#include "core/math/FloatCompare.h"
#include "core/scene/ToolsModels.h"
#include "engine/physics/Physics.h"

REGISTER(SkillImpactCatch);

void SkillImpactCatch::Initialize(float animationFrame)
{
    SkillImpactInfo::Initialize(animationFrame);
    m_isNecessary = true;
    m_reactionType = m_catchedReaction;
    m_distancePriorityProcessing = true;
    m_targetLayer |= LayersOf({StringDefine::Layer_Obstacle});
}

void SkillImpactCatch::PreLoad()
{
    SkillImpactInfo::PreLoad();
    PreloadPool(m_catchedEffect, PreloadCount::SkillEffect);
    if (Owner() && Owner()->m_catchActor)
        Owner()->m_catchActor->PrepareFor(m_catchAnimationClip);
}

void SkillImpactCatch::Release()
{
    SkillImpactInfo::Release();
    m_catchedEffect = nullptr;
    m_catchAnimationClip = nullptr;
}

void SkillImpactCatch::StartEffect()
{
    m_state.catchedDirty = false;
    SkillImpactInfo::StartEffect();
}

void SkillImpactCatch::EndEffect()
{
    SkillImpactInfo::EndEffect();
    CatchActor* grab = Owner() ? Owner()->m_catchActor.get() : nullptr;
    const Actor* victim = grab ? grab->target() : nullptr;
    if (!victim)
        return;
    grab->Detach(m_catchedEndAnimation);
    MessageDispatcher::DispatchMessage(0, victim->entityID(), TelegramMessage::Actor::Damaged,
                                       static_cast<int32_t>(m_catchedEndAnimation));
}

bool SkillImpactCatch::ProcessImpact(Transform* colliderTransform)
{
    if (m_state.catchedDirty)
        return true;
    Actor* target = Ombrine::Tools::FindInParents<Actor>(colliderTransform);
    if (!ProcessHit(target) || !CheckSkillImpactCatch(target))
        return false;
    if (!GetSkill() || GetSkill()->CheckDominantSkill(target) != DominantSkillType::Up)
        return false;

    DeliverHit(target);
    if (!IsHitDirty() && !target->IsCancelRigid())
        ProcessAdditionSkillImpact(target);
    m_state.catchedDirty = true;
    return true;
}

bool SkillImpactCatch::CheckSkillImpactCatch(Actor* target) const
{
    if (!target)
        return false;
    const auto grabs = [this](CatchType flag) {
        return static_cast<int32_t>(m_catchType) & static_cast<int32_t>(flag);
    };
    const bool isStanding = !target->IsDown() && target->IsGrounded() && !target->IsGuard();
    return (grabs(CatchType::None) && isStanding) || (grabs(CatchType::Down) && target->IsDown()) ||
           (grabs(CatchType::Airborne) && !target->IsGrounded()) || (grabs(CatchType::Guard) && target->IsGuard());
}

SkillImpactInfo::ReactionType SkillImpactCatch::GetGrabType(float normalizedTime) const
{
    for (auto entry = m_targetReactions.rbegin(); entry != m_targetReactions.rend(); ++entry)
        if (FloatCompare::LessOrEqualTo(entry->normalizedTime, normalizedTime))
            return entry->grabType;
    return ReactionType::GrabStand;
}
