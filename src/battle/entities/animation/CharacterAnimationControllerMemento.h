#pragma once
#include "battle/entities/animation/AnimationSpeedAuth.h"
#include "battle/netcode/snapshots/FixedList.h"
#include "engine/animation/Animator.h"

// What a round changes in an actor's animation driver and controller.
struct CharacterAnimationControllerMemento {
    bool normalUpdate = false;
    bool IsInputSkillCasting = false;
    float baseAnimationSpeed = 1;

    // The hash of the state that each layer played last.
    FixedList<int32_t, 5> lastState;

    // The speed overrides that are in force.
    FixedList<AnimationSpeedAuth, 16> speedList;

    // The animator holds its states, times, parameters, clips and speed. A save copies them in.
    Animator::Snapshot animator;

    FIELDS(CharacterAnimationControllerMemento, normalUpdate, IsInputSkillCasting, baseAnimationSpeed, lastState,
           speedList, animator)
};
