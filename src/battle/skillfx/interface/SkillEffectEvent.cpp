#include "battle/skillfx/interface/SkillEffectEvent.h"

#include "battle/entities/visuals/ShownEffects.h"
#include "core/scene/ForEachBelow.h"
#include "engine/graphics/Renderer.h"

REGISTER(SkillEffectEvent);

void SkillEffectEvent::StartEffectEvent(Type type)
{
    SceneObject* effect = type == effectType ? ShownEffects::Show(effectTemplate) : nullptr;
    if (!effect)
        return;
    effect->transform->SetPosition(transform->Position());
    effect->transform->SetRotation({});
    if (type == Type::WarningRange)
        effect->transform->SetLocalScale(scale);
    ForEachBelow<ParticleSystem>(*effect, [](ParticleSystem& particles) { particles.Play(); });
}
