#include "battle/skillfx/render/SkillEffectVisual.h"

#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/ui/cameras/AnimationCamera.h"
#include "core/ids/battle.h"
#include "engine/scene/SceneObject.h"

REGISTER(SkillEffectVisual);

void SkillEffectVisual::OnCreated()
{
    SkillEffectBase::OnCreated();
    animationCamera = object->FindBelow<AnimationCamera>(Which::All);
    IsPreLoad = true;
}

void SkillEffectVisual::PreLoad()
{
    if (animationCamera)
        animationCamera->PreLoad();
}

void SkillEffectVisual::Reset()
{
    SkillEffectBase::Reset();
    IsStaged() = false;
}

void SkillEffectVisual::StartEffect()
{
    if (!animationCamera)
        return;
    IsStaged() = true;
    SetFightersSloped(false);
    TurnOwner();
    AttachCamera();
}

// The owner turns back when the skill or the animation ends.
void SkillEffectVisual::TurnOwner()
{
    Actor* owner = Owner();
    if (!owner)
        return;
    const Movement_Direction direction = animationCamera->m_fixedDirection;
    if (direction == Movement_Direction::Left || direction == Movement_Direction::Right) {
        owner->FixDirection(direction);
    }
    const Vec3 angles = owner->transform->LocalRotation().Euler();
    owner->transform->SetLocalRotation(Quat::Euler(angles.x, angles.y, 0));
}

void SkillEffectVisual::SetFightersSloped(bool isSloped) const
{
    if (!animationCamera->m_fixedInvertRotationZ)
        return;
    for (Actor* actor : InGameManager::Instance()->ActivatedActorIter())
        if (actor && !actor->IsGalleryState() && !actor->HasCondition(ActorConditions::Catched))
            actor->ApplyRootSlope(isSloped);
}

void SkillEffectVisual::EndEffect()
{
    SkillEffectBase::EndEffect();
    if (std::exchange(IsStaged(), false) && animationCamera)
        SetFightersSloped(true);
    DetachCamera();
}

void SkillEffectVisual::EndEffectEmpty()
{
    SkillEffectBase::EndEffectEmpty();
    DetachCamera();
}

// A rollback may lead to before the shot's start or its end, and the picture follows.
void SkillEffectVisual::DeSerialize()
{
    SkillEffectBase::DeSerialize();
    if (IsStaged())
        AttachCamera();
    else
        DetachCamera();
}

void SkillEffectVisual::AttachCamera()
{
    if (!animationCamera || CameraManager::NowAnimationCamera())
        return;
    animationCamera->object->SetActive(true);
    animationCamera->Attach();
}

void SkillEffectVisual::DetachCamera()
{
    if (!animationCamera)
        return;
    animationCamera->object->SetActive(false);
    animationCamera->Detach();
}
