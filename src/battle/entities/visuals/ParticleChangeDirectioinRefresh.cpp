#include "battle/entities/visuals/ParticleChangeDirectioinRefresh.h"

#include "battle/entities/actor/Actor.h"
#include "battle/skillfx/object/SkillEffectCreateTemplate.h"

REGISTER(ParticleChangeDirectioinRefresh);

void ParticleChangeDirectioinRefresh::Init(const Actor* owner, SkillEffectCreateTemplate* effect)
{
    m_owner = owner;
    m_skillEffectCreateTemplate = effect;
    if (owner)
        m_direction = owner->currentDir();
}

void ParticleChangeDirectioinRefresh::LocalUpdate()
{
    SkillEffectCreateTemplate* effect = m_skillEffectCreateTemplate;
    if (!m_owner || !effect || m_owner->currentDir() == m_direction)
        return;
    m_direction = m_owner->currentDir();
    effect->DestroyObject();
    effect->Run();
    effect->UpdateEffect(0);
}
