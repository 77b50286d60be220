#pragma once
#include "battle/Fwd.h"
#include "battle/entities/animation/AnimationSpeedAuth.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "engine/animation/Animator.h"

// What a round changes in an actor's animation driver and controller.
struct CharacterAnimationControllerMemento {
    using SpeedList = FixedList<AnimationSpeedAuth, 16>;

    // The driver steps by the scaled time, or else by the unscaled time. Nothing changes this yet.
    bool normalUpdate = true;

    // A held button charges a skill, so the attack doesn't end with its clip.
    bool IsInputSkillCasting = false;

    // The speed with which the last clip was started.
    float baseAnimationSpeed = 1;

    // The state and the clip that ChangeState started last. Nothing reads the clip.
    AnimationState currentState = AnimationState::Idle;
    Ref<AnimationClip> currentAnimation;

    // The state that the last layer had before the last step. Nothing reads it.
    AnimationState previousState = AnimationState::Idle;

    // The hash of the state that each layer played last.
    FixedList<int32_t, 5> lastState;

    // The speed overrides that are in force, oldest first.
    SpeedList speedList;

    // The animator holds its states, times, parameters, clips and speed. A save copies them in.
    Animator::Snapshot animator;

    FIELDS(CharacterAnimationControllerMemento, normalUpdate, IsInputSkillCasting, baseAnimationSpeed, currentState,
           currentAnimation, previousState, lastState, speedList, animator)
};
