#include "battle/skillfx/render/SkillEffectVisual.h"

#include "battle/combat/managers/CameraManager.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "engine/scene/SceneObject.h"

REGISTER(SkillEffectVisual);

void SkillEffectVisual::OnCreated()
{
    SkillEffectBase::OnCreated();
    animationCamera = object->FindBelow<AnimationCamera>(Which::All);
}

void SkillEffectVisual::StartEffect()
{
    if (!animationCamera || CameraManager::NowAnimationCamera())
        return;
    animationCamera->object->SetActive(true);
    animationCamera->Attach();
}

void SkillEffectVisual::EndEffect()
{
    SkillEffectBase::EndEffect();
    DetachCamera();
}

void SkillEffectVisual::EndEffectEmpty()
{
    if (IsRunning())
        DetachCamera();
    SkillEffectBase::EndEffectEmpty();
}

void SkillEffectVisual::DetachCamera()
{
    if (!animationCamera)
        return;
    animationCamera->object->SetActive(false);
    animationCamera->Detach();
}
