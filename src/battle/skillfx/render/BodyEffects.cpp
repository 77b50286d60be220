#include "battle/skillfx/render/BodyEffects.h"

#include "battle/entities/actor/Actor.h"
#include "battle/entities/actor/ModelPreset.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/visuals/ActorNodeEffect.h"
#include "core/ids/battle.h"

REGISTER(SkillEffectChangePreset);
REGISTER(SkillEffectHideRenderObject);
REGISTER(SkillEffectInvertMesh);

void SkillEffectChangePreset::StartEffect()
{
    Actor* owner = Owner();
    ModelPreset* presets = owner ? owner->object->FindBelow<ModelPreset>().Get() : nullptr;
    if (!presets)
        return;
    const ModelPreset::Preset* preset = presets->GetPreset(m_presetIndex);
    if (!preset && m_presetIndex >= 0)
        return;

    // A skill that plays in this state goes on where it is, with its own clip and speed. Played from its start, it
    // would come back to this effect again and again.
    ActorAnimationDriver* driver = owner->animationDriver;
    const bool goesOn = driver && driver->IsPlaying(m_playState);
    const float time = goesOn ? driver->GetAnimationNormalizedTime(m_playState) : 0;
    const float speed = goesOn ? driver->GetAnimationSpeed() : 1;
    AnimationClip* clip = goesOn ? driver->GetAnimationClip(m_playState) : nullptr;
    presets->ApplyPreset(m_presetIndex);
    owner->ResetAnimationDriver(nullptr, {});
    if (preset) {
        owner->NodeEffectInitialize(preset->m_nodeEffectListIndex);
        owner->InitializeTextureVariation(preset->m_textureVariationInfo);
    }
    if (goesOn) {
        driver->SetAnimation(m_playState, clip);
        driver->SetSpeed(speed);
    }
    if (driver)
        driver->PlayAnimation(m_playState, 0, time);
}

void SkillEffectHideRenderObject::StartEffect()
{
    if (Actor* owner = Owner())
        owner->SetHide(true, false);
}

void SkillEffectHideRenderObject::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (Actor* owner = Owner())
        owner->SetHide(false, false);
}

// Shows the mirrored mesh when the actor faces `mirroredFacing`, and the plain one when they face the other way.
static void ShowMeshMirroredFor(Actor* actor, Movement_Direction mirroredFacing)
{
    if (!actor)
        return;
    actor->mirror.Face(actor->currentDir(), mirroredFacing);
    if (actor->m_nodeEffectInstance)
        if (ActorNodeEffectList* decorations = actor->m_nodeEffectInstance->GetCurrentNodeEffect())
            decorations->RefreshNodeEffect();
}

void SkillEffectInvertMesh::StartEffect()
{
    ShowMeshMirroredFor(Owner(), Movement_Direction::Right);
}

void SkillEffectInvertMesh::EndEffect()
{
    SkillEffectBase::EndEffect();
    ShowMeshMirroredFor(Owner(), Movement_Direction::Left);
}
