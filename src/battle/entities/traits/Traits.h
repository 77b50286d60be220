#pragma once
// The steps of the shared battle procedures. The attacker's traits deliver a hit (IOnHit...), and the victim's traits
// take it (IOnDamage...).
#include "battle/Fwd.h"
#include "battle/entities/traits/TypeDictionary.h"
#include "core/math/Fixed64.h"
#include "engine/math/Math.h"

// Takes the damage off the hit points. Actor::DamageApply doesn't: it flashes the body and tells the HUD.
class IOnDamageApplyDamage : public virtual ITrait {
public:
    virtual void ApplyDamage(Actor* mine, Actor* attacker, Fixed64 fDamage, bool isSendHP) = 0;
};

// Makes the victim flinch, fly or fall.
class IOnDamageReaction : public virtual ITrait {
public:
    virtual void PlayReaction(Actor* mine, Actor* attacker, SkillImpactInfo_ReactionType eReactionType,
                              SkillImpactInfo* skillImpactInfo) = 0;
};

// Slows the victim for a moment.
class IOnDamageHitDelay : public virtual ITrait {
public:
    virtual void ApplyHitDelay(Actor* hitedTarget, SkillImpactInfo* impact) = 0;
};

// Lets the victim cry out.
class IOnDamageHitVoice : public virtual ITrait {
public:
    virtual void PlayHitVoice(Actor* actor, bool enableMultiVoice, SkillImpactInfo_ReactionType reaction) = 0;
};

// Applies damage that the server reports.
class IOnDamageHP : public virtual ITrait {
public:
    virtual void SyncHP(Actor* mine, Actor* attacker, Fixed64 damage) = 0;
};

// Takes a guarded hit off the guard points.
class IOnDamageGuardPoint : public virtual ITrait {
public:
    virtual void UpdateTriggerGuardPoint(Character* mine, SkillImpactInfo* impactInfo, Fixed64 damage) = 0;
};

// Flashes the victim's body.
class IOnDamageHitColor : public virtual ITrait {
public:
    virtual void HitColor(Actor* actor) = 0;
};

// Shows the spark of a hit.
class IOnHitPlayHitEffect : public virtual ITrait {
public:
    virtual void PlayHitEffect(SkillImpactInfo* impactInfo) = 0;
    virtual void PlayHitEffect(Vec3 targetPos, float targetBoundRadius, SceneObject* effect) = 0;
    virtual void PlayHitEffect(Actor* owner, Vec3 targetPos, float targetBoundRadius, SceneObject* effect,
                               Vec3 localOffset, Vec3 randomOffset, AnimationState skillstate) = 0;
};

// Pushes the victim.
class IOnHitSetForce : public virtual ITrait {
public:
    virtual void SetForce(Actor* caster, Actor* target, Vec3 force) = 0;
};

// Slows the attacker for a moment.
class IOnHitApplyHitDelay : public virtual ITrait {
public:
    virtual void ApplyHitDelay(Actor* attacker, SkillImpactInfo* impact) = 0;
};

// Counts a hit for the side's combo.
class IOnHitAddCombo : public virtual ITrait {
public:
    virtual void AddCombo(Actor* target, int32_t nCount) = 0;
};

// Delivers the damage to the victim.
class IOnHitCallDamage : public virtual ITrait {
public:
    virtual void CallDamage(Actor* target, Actor* attacker, SkillImpactInfo* impact, Fixed64 damage, bool isCritical,
                            bool isGuard) = 0;
};

// Tells the HUD that a cool time has changed.
class INotifyUISkillCooltime : public virtual ITrait {
public:
    virtual void SetCooltime(int64_t uid, AnimationState state) = 0;
};

// Tells the HUD the rage points.
class INotifyUISkillGauge : public virtual ITrait {
public:
    virtual void SetSkillGauge(int64_t uid, Fixed64 gauge) = 0;
};

// Tells the HUD that hit points have changed.
class INotifyUIChangeHp : public virtual ITrait {
public:
    virtual void ChangeHP(Actor* target) = 0;
};

// Shows a damage number.
class INotifyUIShowDamageText : public virtual ITrait {
public:
    virtual void ShowDamage(Actor* target, Fixed64 fDamage, bool critical, bool isGuard, int32_t addDamage,
                            Actor* attacker) = 0;
};

// Holds an actor still during the opponent's special move.
class IOnFreezeState : public virtual ITrait {
public:
    // Runs when the move begins: the actor stands still.
    virtual void ApplyFreeze(Actor* mine) = 0;

    // Runs when an ultimate begins to hit: the actor can react again, but still takes no input.
    virtual void TransitionFreeze(Actor* mine) = 0;

    // Runs when any other special move begins to hit.
    virtual void ReleaseFreeze(Actor* mine) = 0;

    // Runs when the move is over, also if it never hit.
    virtual void ReleaseInputHold(Actor* mine) = 0;
};

// Follows the entity's facing.
class IDirectionChange : public virtual ITrait {
public:
    virtual void DirectionChange(Movement_Direction dir, MovingEntity* entity) = 0;
};

// Follows the actor's model preset.
class IPresetChange : public virtual ITrait {
public:
    virtual void PresetChange(Actor* owner, int32_t prevIndex, int32_t curIndex) = 0;
};

// Shakes the camera on a hit.
class IShakeCamera : public virtual ITrait {
public:
    virtual void ShakeCamera(ShakeCamera_Type type, const AnimationCurve& curve) = 0;
};

// Zooms the camera on a hit.
class IZoomCamera : public virtual ITrait {
public:
    virtual void ZoomCamera(SkillImpactInfo* impactInfo) = 0;
};

// Is implemented by effects that follow the owner's model preset. It is no trait: ActorPresetChange finds the listeners
// among the components of the fighter's skills and animation effects.
class IOnListenPresetChange {
public:
    virtual ~IOnListenPresetChange() = default;
    virtual void OnChangedPreset(Actor* owner, int32_t prevIndex, int32_t curIndex) = 0;
};
