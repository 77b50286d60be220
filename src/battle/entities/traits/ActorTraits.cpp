#include "battle/entities/traits/ActorTraits.h"

#include "battle/combat/controllers/Battle.h"
#include "battle/combat/hits/SkillImpactInfo.h"
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/animation/AnimationEffect.h"
#include "battle/entities/animation/AnimationEffectController.h"
#include "battle/entities/traits/RimFlash.h"
#include "core/ids/battle.h"
#include "core/ids/core.h"
#include "core/scene/EngineExts.h"

void ActorOnHitColor::HitColor(Actor* actor)
{
    if (actor->object->IsActiveInHierarchy())
        actor->object->GetOrAdd<RimFlash>()->Flash(*actor);
}

void ActorFreezeState::ApplyFreeze(Actor* mine)
{
    mine->SetCondition(ActorConditions::Freeze);
    if (mine->animationDriver)
        mine->animationDriver->SetSpeed(0);
    if (mine->movement)
        mine->movement->SetAdjustDeltaTime(0);
    mine->HoldAnimationSpeed(true);
    mine->SetInvincible(false);
}

void ActorFreezeState::TransitionFreeze(Actor* mine)
{
    mine->SetInvincible(false);
    mine->RemoveCondition(ActorConditions::Freeze);
    mine->SetCondition(ActorConditions::InputHold);
    mine->HoldAnimationSpeed(false);
    if (mine->animationDriver)
        mine->animationDriver->RefreshSpeed();
}

static void Thaw(Actor& actor)
{
    actor.HoldAnimationSpeed(false);
    actor.RemoveCondition(ActorConditions::Freeze);
    actor.ResetHitDelayAnimation();
    if (actor.animationDriver)
        actor.animationDriver->RefreshSpeed();
    if (!actor.HasCondition(ActorConditions::Catched))
        EngineExts::SafeSetEnable(actor.movement, true);
}

void ActorFreezeState::ReleaseFreeze(Actor* mine)
{
    Thaw(*mine);
}

void ActorFreezeState::ReleaseInputHold(Actor* mine)
{
    mine->RemoveCondition(ActorConditions::InputHold);
    Thaw(*mine);
}

void ActorDirectionChange::DirectionChange(Movement_Direction dir, MovingEntity* entity)
{
    auto* actor = dynamic_cast<Actor*>(entity);
    if (!actor)
        return;
    actor->SetInverseMaterial(dir);
    actor->ApplyTextureInverter(dir);
}

void ActorPresetChange::PresetChange(Actor* owner, int32_t prevIndex, int32_t curIndex)
{
    if (!owner)
        return;
    const auto tellListeners = [=](const Component& host) {
        for (IOnListenPresetChange* listener : host.object->FindAllBelow<IOnListenPresetChange>())
            if (listener)
                listener->OnChangedPreset(owner, prevIndex, curIndex);
    };
    if (owner->battle)
        for (const Skill* skill : owner->battle->skillList())
            if (skill && skill->IsInitialized())
                tellListeners(*skill);
    if (owner->animEffectController)
        for (const AnimationEffect* effect : owner->animEffectController->AnimationEffects())
            if (effect)
                tellListeners(*effect);
}

void ActorShakeCamera::ShakeCamera(ShakeCamera_Type type, const AnimationCurve& curve)
{
    if (type != ShakeCamera_Type::None)
        CameraManager::Instance()->ShakeCamera(ShakeCameraManager_ShakeOrigin::SkillEffect, type, curve);
}

void ActorZoomCamera::ZoomCamera(SkillImpactInfo* impactInfo)
{
    if (!impactInfo || !impactInfo->m_bUseZoomCamera)
        return;

    // The owner gets the body with its bones only after the volume, and may change it.
    impactInfo->FindBone();
    CameraManager::Instance()->ZoomCamera(impactInfo);
}
