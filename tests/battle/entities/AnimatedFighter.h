#pragma once
#include "BareFighter.h"
#include "battle/entities/animation/CharacterAnimationController.h"
#include "core/ids/battle.h"

inline AnimationClip* MakeClipOfOneSecond(std::string name)
{
    auto* clip = new AnimationClip;
    clip->name = std::move(name);
    clip->length = 1;
    return clip;
}

// Gives a fighter or a pet an animator whose clips last a second. The Roll has no clip, so no table is needed.
template <class Controller = CharacterAnimationController, class Fighter>
Controller* AddTestAnimation(Fighter& fighter)
{
    using enum ids::Ombrine_AnimationState;
    Controller* animation = fighter.object->template Add<Controller>().Get();
    auto* controller = new AnimatorController;
    AnimatorController::Layer& layer = controller->layers.emplace_back();
    for (const AnimationState state : {Idle_Battle, Run, Attack, Damage, Stun, Guard, Roll, Dead, KnockBack,
                                       Down_Recover, Float_Start, Float_Bounce, Float_End}) {
        const std::string name(NameOf(state));
        layer.states.push_back({name});
        animation->m_animationsMechanim.push_back(
            {.name = name, .clip = state == Roll ? nullptr : MakeClipOfOneSecond(name)});
    }
    for (size_t flag = 0; flag < AnimatorFlagCount; ++flag)
        controller->parameters.push_back({std::string(NameOf(static_cast<AnimatorFlag>(flag)))});

    SceneObject* mesh = SceneObject::Create("Mesh", fighter.transform);
    mesh->template Add<Animator>()->SetController(controller);
    fighter.m_meshRoot = mesh->transform;
    fighter.animationDriver = fighter.AnimationController = animation;
    animation->Initialize();
    return animation;
}
