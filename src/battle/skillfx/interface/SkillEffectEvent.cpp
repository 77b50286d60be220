#include "battle/skillfx/interface/SkillEffectEvent.h"

#include "core/pool/ObjectPoolManager.h"
#include "core/scene/ForEachBelow.h"
#include "engine/graphics/Renderer.h"

REGISTER(SkillEffectEvent);

void SkillEffectEvent::StartEffectEvent(Type type)
{
    SceneObject* effect = type == effectType ? ObjectPoolManager::GetSceneObject(effectTemplate) : nullptr;
    if (!effect)
        return;
    effect->transform->SetPosition(transform->Position());
    effect->transform->SetRotation({});
    if (type == Type::WarningRange)
        effect->transform->SetLocalScale(scale);
    ForEachBelow<ParticleSystem>(*effect, [](ParticleSystem& particles) { particles.Play(); });
}
