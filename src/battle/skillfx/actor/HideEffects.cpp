#include "battle/skillfx/actor/HideEffects.h"

#include "battle/combat/managers/InGameManager.h"

REGISTER(SkillEffectOtherActorHide);
REGISTER(SkillEffectAllMonsterHide);

void SkillEffectOtherActorHide::StartEffect()
{
    m_state.otherActors.clear();
    if (!Owner())
        return;
    for (Actor* actor : InGameManager::Instance()->ActivatedActorIter()) {
        if (!actor || actor->entityID() == Owner()->entityID() || m_state.otherActors.Contains(actor))
            continue;
        if (m_state.otherActors.push_back(actor))
            actor->SetActorVisible(false, true, true);
    }
}

void SkillEffectOtherActorHide::ShowAllAgain()
{
    for (Actor* actor : m_state.otherActors)
        if (actor)
            actor->SetActorVisible(true, true, true);
    m_state.otherActors.clear();
}

void SkillEffectOtherActorHide::EndEffect()
{
    ShowAllAgain();
}

// Only the picture follows here and in DeSerialize. The colliders come back with each fighter's own snapshot.
void SkillEffectOtherActorHide::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    for (Actor* actor : m_state.otherActors)
        if (actor)
            actor->SetActorVisible(true, false, false);
    m_state.otherActors.clear();
}

void SkillEffectOtherActorHide::DeSerialize()
{
    const auto hiddenBefore = m_state.otherActors;
    SkillEffectBase::DeSerialize();
    for (Actor* actor : hiddenBefore)
        if (actor && !m_state.otherActors.Contains(actor))
            actor->SetActorVisible(true, false, false);
    for (Actor* actor : m_state.otherActors)
        if (actor && !hiddenBefore.Contains(actor))
            actor->SetActorVisible(false, false, false);
}

void SkillEffectAllMonsterHide::StartEffect()
{
    if (!Owner())
        return;
    InGameManager::Instance()->OtherActorVisible(Owner(), false);
    Owner()->SetRendererLayer(Owner()->m_inbornLayer);
}

void SkillEffectAllMonsterHide::EndEffect()
{
    if (IsDirty())
        return;
    SkillEffectBase::EndEffect();
    InGameManager::Instance()->OtherActorVisible(Owner(), true);
}
