#pragma once
#include "battle/Fwd.h"
#include "engine/base/Fields.h"
#include "engine/math/Math.h"

// What a round changes in an actor's grab.
struct CatchMemento {
    // Where one node stands.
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

    // The victim as it was before the grab.
    SkillImpactInfo_ReactionType prevReaction = SkillImpactInfo_ReactionType::None;
    bool prevActiveCollider = false;
    Ref<Transform> m_lastParent;
    Quat m_lastRotation;
    Vec3 m_lastScale;

    // The transforms hold the rest. A save copies it in and a restore writes it back.
    Pose attachCatchRoot;
    Pose catchRoot;
    Pose boneCatch;
    Pose attachNode;
    Pose targetPose;

    FIELDS(CatchMemento, isCatched, target, impactCatch, clip, normalizeTime, m_nodeOffset, direction, prevReaction,
           prevActiveCollider, m_lastParent, m_lastRotation, m_lastScale, attachCatchRoot, catchRoot, boneCatch,
           attachNode, targetPose)
};
