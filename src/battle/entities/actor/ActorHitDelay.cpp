// The short slow-downs after a hit. Each one pushes a speed override and schedules the callback that takes it back.
#include "battle/combat/managers/CameraManager.h"
#include "battle/combat/managers/InGameManager.h"
#include "battle/combat/movement/Movement.h"
#include "battle/entities/animation/ActorAnimationDriver.h"
#include "battle/entities/fighter/Pet.h"
#include "battle/netcode/snapshots/SimulationCallBackManager.h"
#include "core/ids/battle.h"
#include "engine/base/Assert.h"

float Actor::GetHitDelaySpeed(float speed)
{
    return std::max(speed, 0.0001f);
}

void Actor::HitdelayAnimationSpeedChange(float speed, AnimationSpeedAuth& auth, float& prevAdjustDeltaTime,
                                         bool applyMoveSpeed, bool isChangeAnimationCameraSpeed)
{
    prevAdjustDeltaTime = 0;
    speed = GetHitDelaySpeed(speed);
    if (animationDriver)
        auth = animationDriver->SetSpeedProcedural(speed, AnimationSpeedAuth::Priority::mid, entityID());
    if (isChangeAnimationCameraSpeed)
        CameraManager::Instance()->ChangeAnimationCamera(speed);
    if (!movement || (IsGrounded() && !applyMoveSpeed))
        return;
    prevAdjustDeltaTime = movement->AdjustDeltaTime();
    movement->SetAdjustDeltaTime(speed);
}

void Actor::RestoreAnimationSpeed(float prevAdjustDeltaTime, bool /*applyMoveSpeed*/, AnimationSpeedAuth auth)
{
    if (movement) {
        // Only a delay that has slowed the body gives it back its pace. What it found may be the pace of another delay.
        if (prevAdjustDeltaTime > 0 && !HasCondition(ActorConditions::Freeze))
            movement->SetAdjustDeltaTime(1);

        // A frozen actor stands still in any case, but must not go on with this delay afterwards.
        if (animationDriver)
            animationDriver->RestoreSpeed(auth);
    }
    ChangeAnimationCameraSpeed(1);
}

void Actor::HitDelayAnimation(float time, float speed, bool applyMoveSpeed, bool isChangeAnimationCameraSpeed)
{
    if (!HitDelayConditionCheck())
        return;
    AnimationSpeedAuth auth;
    float prevAdjustDeltaTime = 0;
    HitdelayAnimationSpeedChange(speed, auth, prevAdjustDeltaTime, applyMoveSpeed, isChangeAnimationCameraSpeed);
    InGameManager::Instance()->SimulationCallback()->AddSimulationCallback(time, [=, self = Ref<Actor>(this)] {
        if (self)
            self->RestoreAnimationSpeed(prevAdjustDeltaTime, applyMoveSpeed, auth);
    });
}

void Actor::HitDelayAnimationGraph(std::span<const AnimationCurveNode> list, bool applyMoveSpeed,
                                   bool isChangeAnimationCameraSpeed, int32_t index)
{
    ASSERT(index > 0, "a graph's first stretch ends at its second point, which has the index 1");
    if (!HitDelayConditionCheck() || index < 1 || index >= std::ssize(list))
        return;
    const AnimationCurveNode& from = list[index - 1];
    AnimationSpeedAuth auth;
    float prevAdjustDeltaTime = 0;
    HitdelayAnimationSpeedChange(from.value, auth, prevAdjustDeltaTime, applyMoveSpeed, isChangeAnimationCameraSpeed);
    const float seconds = list[index].key - from.key;
    InGameManager::Instance()->SimulationCallback()->AddSimulationCallback(seconds, [=, self = Ref<Actor>(this)] {
        if (self)
            self->HitDelayAnimationGraphPost(list, applyMoveSpeed, isChangeAnimationCameraSpeed, index,
                                             prevAdjustDeltaTime, auth);
    });
}

void Actor::HitDelayAnimationGraphPost(std::span<const AnimationCurveNode> list, bool applyMoveSpeed,
                                       bool isChangeAnimationCameraSpeed, int32_t index, float prevAdjustDeltaTime,
                                       AnimationSpeedAuth auth)
{
    // A roll or another skill may have ended all slow-downs meanwhile.
    const bool goesOn = animationDriver && animationDriver->SpeedListRaw().Contains(auth);
    RestoreAnimationSpeed(prevAdjustDeltaTime, applyMoveSpeed, auth);
    if (goesOn)
        HitDelayAnimationGraph(list, applyMoveSpeed, isChangeAnimationCameraSpeed, index + 1);
}

void Actor::ResetHitDelayAnimation()
{
    if (HasCondition(ActorConditions::Freeze))
        return;
    if (animationDriver)
        animationDriver->ClearSpeedList();
    if (movement)
        movement->SetAdjustDeltaTime(1);
}

void Actor::ResetSkillCasting()
{
    m_state.reservedAnimationState = AnimationState::None;
    ResetHitDelayAnimation();
}

void Actor::RefreshSkillEffectAnimationSpeed()
{
    if (animationDriver)
        animationDriver->RefreshSpeed();
    for (Pet* pet : m_petList)
        if (pet)
            pet->RefreshSkillEffectAnimationSpeed();
}
