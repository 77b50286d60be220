#pragma once
#include "battle/Fwd.h"
#include "battle/combat/timers/TimerList.h"
#include "battle/entities/actor/Condition.h"
#include "core/ids/battle.h"
#include "core/math/Fixed64.h"
#include "engine/math/Math.h"

// What a round changes in an actor, and so what a rollback brings back in a fighter.
struct CharacterMemento {
    Fixed64 currentHP;
    Condition conditions;
    bool isInvincible = false;
    bool isAlreadyDead = false;

    // The opponent that skills aim at, and the actor that hit this one last.
    Ref<Actor> _target;
    Ref<Actor> _attacker;

    // The entity that the actor keeps facing.
    Ref<BaseEntity> lookAlwaysTarget;

    // The latest hit. It is forgotten when the fighter leaves the state Damaged, so one that was guarded or caused no
    // reaction stays until then. Write it through Actor::SetDamagedSkillImpactInfo.
    Ref<SkillImpactInfo> damagedSkillImpactInfo;

    Ref<SkillImpactInfo> lastDamagedSkillImpactInfo;
    int32_t damageCount = 0;

    // The follow-up impact and the projectile that hang on the actor.
    Ref<SkillAdditionImpact> skillAdditionImpactEffect;
    Ref<Projectile> attachProjectile;

    // How the actor's skill ranks against the last attack. Up suppresses the reaction.
    DominantSkillType dominantSkillType = DominantSkillType::None;

    // Hits cause no reaction. Nothing sets this yet.
    bool isCancelRigid = false;

    // Hits are ignored. Nothing sets this yet.
    bool isHitLock = false;

    bool isGuardCrash = false;
    bool isStartDownTimer = false;
    float KnockDownKeepTime = 0; // seconds
    float damagedDelay = 0;      // seconds of the timer Damaged, which decides nothing yet

    // The action that is queued, or None.
    AnimationState reservedAnimationState = AnimationState::None;

    // The animation driver keeps its speed.
    bool animationSpeedHold = false;

    // The actor is shown and active.
    bool m_enable = false;

    // The actor is hidden or part of a grab, or a pet that runs or casts. Only the stick's direction heeds this.
    bool isHoldAnyUpdate = false;

    // The movement component may be enabled.
    bool m_movementEnable = true;

    // How Actor::SwitchColliders last switched the colliders under skill effects, and the others.
    bool skillCollidersEnable = true;
    bool bodyCollidersEnable = true;

    // Nothing reads these yet.
    bool IsOnDead = false; // the death has been reported
    bool isWait = false;   // the actor waits for a round or on the bench
    bool ignoreLastSkill = false;
    bool IsIgnoreAutoTargetting = false;
    Ref<Skill> lastDamagedSkill;
    Fixed64 lastHittedDamage;

    bool IsTagOuting = false;
    bool IsTagOutEnd = false;

    // The facing to return to after an animation camera, or None.
    Movement_Direction AnimationCameraFixedDirection = Movement_Direction::None;

    Fixed64 comboKeepTime; // seconds
    float RollTiming = 0;
    float BackStepTiming = 0;
    float RollTimingCombo = 0;
    float RollTimingSkill = 0;

    // Other objects hold the rest. A save copies it in and a restore writes it back; rules ask those objects.
    Vec3 position;
    Quat rotation;
    Vec3 scale;
    Movement_Direction direction = Movement_Direction::Left;

    // The state machine's current state, by its number in CharacterFSMSelector, or -1.
    int32_t currentState = -1;

    TimerList::Snapshot timers;
    float speedTweak = 1;
    float boundRadius = 0;
    float constraintRadius = 0;

    // The body collider's pose is local, so that it comes back to the bit.
    Vec3 trActorColliderPosition;
    Quat trActorColliderRotation;
    Vec3 trActorColliderScale;

    Vec3 lookAlwaysTargetPosition;
    bool movementEnable = false;
    bool colliderEnable = false;
    bool componentEnable = true;
    bool visibleMesh = true;

    // The mesh root is active.
    bool isActiveInHierarchy = false;

    // The body that the fighter wears. It carries the hit capsule, and skills may change it.
    int32_t modelPreset = 0;
    bool isMeshMirrored = false;
    Quat meshRootRotation;

    FIELDS(CharacterMemento, currentHP, conditions, isInvincible, isAlreadyDead, IsOnDead, _target, _attacker,
           lookAlwaysTarget, damagedSkillImpactInfo, lastDamagedSkillImpactInfo, lastDamagedSkill, lastHittedDamage,
           damageCount, ignoreLastSkill, skillAdditionImpactEffect, attachProjectile, dominantSkillType, isCancelRigid,
           isHitLock, isGuardCrash, isStartDownTimer, KnockDownKeepTime, damagedDelay, reservedAnimationState,
           animationSpeedHold, m_enable, isHoldAnyUpdate, m_movementEnable, skillCollidersEnable, bodyCollidersEnable,
           isWait, IsIgnoreAutoTargetting, IsTagOuting, IsTagOutEnd, AnimationCameraFixedDirection, comboKeepTime,
           RollTiming, BackStepTiming, RollTimingCombo, RollTimingSkill, position, rotation, scale, direction,
           currentState, timers, speedTweak, boundRadius, constraintRadius, trActorColliderPosition,
           trActorColliderRotation, trActorColliderScale, lookAlwaysTargetPosition, movementEnable, colliderEnable,
           componentEnable, visibleMesh, isActiveInHierarchy, modelPreset, isMeshMirrored, meshRootRotation)
};
