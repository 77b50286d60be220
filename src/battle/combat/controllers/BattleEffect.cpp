#include "battle/combat/controllers/BattleEffect.h"

#include "battle/entities/actor/Actor.h"
#include "engine/graphics/Material.h"

REGISTER(BattleEffect);

void BattleEffect::ActiveEffect(Actor* owner)
{
    if (owner && m_useMaterial && m_material)
        owner->materials.PushMaterial(m_material, m_material->name);
}

void BattleEffect::DeactiveEffect(Actor* owner)
{
    if (owner && m_useMaterial && m_material)
        owner->materials.RemoveMaterial(m_material->name);
}
