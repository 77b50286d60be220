#include "battle/entities/visuals/ActorNodeEffect.h"

#include "app/services/ObjectName.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

REGISTER(ActorNodeEffectList);
REGISTER(ActorNodeEffect);

void ActorNodeEffectList::OnCreated()
{
    m_effecList = object->FindAllBelow<SkillEffectBase>();
}

void ActorNodeEffectList::Initialize()
{
    ResetList();
    m_effecList = object->FindAllBelow<SkillEffectBase>();
    for (SkillEffectBase* effect : m_effecList)
        if (const ObjectName* node = effect->object->Get<ObjectName>(); node && node->FindObject())
            m_activeEffect.push_back(effect);

    for (SkillEffectBase* effect : m_activeEffect) {
        const auto* creator = dynamic_cast<SkillEffectCreateTemplate*>(effect);
        if (creator && creator->m_InvertTemplate)
            m_refreshEffect.push_back(effect);
        effect->Initialize(1);
        effect->Run();
        effect->UpdateEffect(0.0f);
    }
}

void ActorNodeEffectList::ResetList()
{
    for (auto* list : {&m_activeEffect, &m_refreshEffect})
        for (SkillEffectBase* effect : std::exchange(*list, {}))
            if (effect)
                effect->Cancel();
}

void ActorNodeEffectList::RefreshNodeEffect()
{
    for (SkillEffectBase* effect : m_refreshEffect) {
        if (!effect)
            continue;
        effect->UpdateEffect(1.0f);
        effect->Run();
        effect->UpdateEffect(0.0f);
    }
}

void ActorNodeEffectList::UpdateSkillEffectScale()
{
    for (SkillEffectBase* effect : m_refreshEffect)
        if (auto* creator = dynamic_cast<SkillEffectCreateTemplate*>(effect))
            creator->UpdateSkillEffectScale(Movement_Direction::None);
}

void ActorNodeEffect::Initialize(int32_t index)
{
    if (m_currentEffect)
        m_currentEffect->ResetList();
    m_currentEffect = index >= 0 && index < std::ssize(m_nodeEffectList) ? m_nodeEffectList[index] : nullptr;
    if (m_currentEffect)
        m_currentEffect->Initialize();
}

// --- Nothing calls these yet ---

void ActorNodeEffectList::LocalUpate()
{
    std::erase_if(m_activeEffect, [](const SkillEffectBase* effect) { return !effect; });
    for (SkillEffectBase* effect : m_activeEffect)
        effect->UpdateEffect(0.5f);
}
