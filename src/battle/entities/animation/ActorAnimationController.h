#pragma once
#include "battle/entities/animation/ActorAnimationDriver.h"

// Turns the events that fighters and pets share into animator parameters and states.
class ActorAnimationController : public ActorAnimationDriver {
public:
    void OnLanding(bool landing) { SetBool(AnimatorFlag::Ground, landing); }

    void OnRun(bool isRun) { SetBool(AnimatorFlag::Run, isRun); }

    void OnIdle() { SetTrigger(AnimatorFlag::GoToIdle); }

    void OnBackStep() { SetTrigger(AnimatorFlag::Back_Step); }

    void OnTagIn() { PlayAnimation(AnimationState::Tag_In); }

    void OnTagOut() { PlayAnimation(AnimationState::Tag_Out); }

    void OnGalleryWin() { SetTrigger(AnimatorFlag::Gallery_Win); }

    void OnGalleryFail() { SetTrigger(AnimatorFlag::Gallery_Fail); }

    void OnDead() { SetBool(AnimatorFlag::Dead, true); }

    void OnGalleryIdle()
    {
        SetTrigger(AnimatorFlag::Gallery_Idle);
        ChangeState(AnimationState::Gallery_Idle);
    }

    void OnGalleryDead()
    {
        SetTrigger(AnimatorFlag::Gallery_Dead);
        ChangeState(AnimationState::Gallery_Dead);
    }

    bool IsAttack() const { return IsPlaying(AnimationState::Attack); }
};
