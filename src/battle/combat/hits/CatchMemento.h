#pragma once
#include "battle/Fwd.h"
#include "core/ids/battle.h"
#include "engine/animation/Animator.h"
#include "engine/math/Math.h"

// What a round changes in an actor's grab.
struct CatchMemento {
    // Where one node stands under its parent. Local values come back to the bit, which world values would not.
    struct Pose {
        Vec3 position;
        Quat rotation;
        Vec3 scale;
        FIELDS(Pose, position, rotation, scale)
    };

    bool isCatched = false;
    Ref<Actor> target;
    Ref<SkillImpactCatch> impactCatch;
    Ref<AnimationClip> clip;
    float normalizeTime = 0;
    Vec3 m_nodeOffset;
    Movement_Direction direction = Movement_Direction::Left;

    // What the victim plays.
    SkillImpactInfo_ReactionType prevReaction = SkillImpactInfo_ReactionType::None;

    // The grabber's own collider was on before the grab.
    bool prevActiveCollider = false;

    // The victim as it was before the grab. Nothing reads the position, since they land elsewhere.
    Ref<Transform> m_lastParent;
    Vec3 m_lastPosition;
    Quat m_lastRotation;
    Vec3 m_lastScale;

    // The animator and the transforms hold the rest. A save copies it in and a restore writes it back.
    Animator::Layer animatorLayer;
    Pose attachCatchRoot;
    Pose catchRoot;
    Pose boneCatch;
    Pose attachNode;
    Pose targetPose;

    FIELDS(CatchMemento, isCatched, target, impactCatch, clip, normalizeTime, m_nodeOffset, direction, prevReaction,
           prevActiveCollider, m_lastParent, m_lastPosition, m_lastRotation, m_lastScale, animatorLayer,
           attachCatchRoot, catchRoot, boneCatch, attachNode, targetPose)
};
