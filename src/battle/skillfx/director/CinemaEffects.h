#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "battle/skillfx/director/ICinemaCondition.h"

// The effects of skills that have no clip of their own and stage a scene instead.

// Switches the owner's colliders and movement on or off.
class CinemaActiveCollider : public SkillEffectBase {
public:
    void StartEffect() override;

    bool m_active = false; // on or off

    FIELDS_OF(CinemaActiveCollider, SkillEffectBase, m_active)
};

// Switches an object of the stage on or off.
class CinemaActiveObject : public SkillEffectBase, public IMementoExeclude {
public:
    void Initialize(float animationFrame) override;
    void StartEffect() override;

    // The object lies at the path `searchName` below the object with this tag.
    std::string m_parentTag = "Untagged";
    std::string searchName;

    bool m_active = false; // on or off

    FIELDS_OF(CinemaActiveObject, SkillEffectBase, m_parentTag, searchName, m_active)

private:
    Ref<Transform> m_findObject;
};

// Makes the owner play a state. A beaten owner plays only its death.
class CinemaPlayAnimation : public SkillEffectBase {
public:
    void Initialize(float animationFrame) override;
    void StartEffect() override;

    AnimationState animationState{}; // a damage reaction plays as Damage

    // Without a clip, the state plays its own.
    Ref<AnimationClip> m_clip;

    // With `m_useMovePosition`, the owner is first put where the object with this tag stands.
    std::string m_parentTag = "Untagged";
    bool m_useMovePosition = false;

    FIELDS_OF(CinemaPlayAnimation, SkillEffectBase, animationState, m_clip, m_parentTag, m_useMovePosition)

private:
    Ref<SceneObject> parentObject;
};

// The base of effects that hold the skill's time, from their start until IsPaused answers false. The time of a skill
// that follows a clip goes on, and only its later effects wait. Nothing derives from this class yet. No snapshot keeps
// it, so after a rollback to before its start the skill would no longer be held: in a duel the clients would part.
class CinemaConditionBase : public SkillEffectBase, public ICinemaCondition, public IMementoExeclude {
public:
    bool IsPaused() const override { return false; }

    bool HoldsLaterEffects() const override { return IsPaused(); }

    using SkillEffectBase::UpdateEffect;
    void StartEffect() override;
    void UpdateEffect() override;

    FIELDS_OF(CinemaConditionBase, SkillEffectBase)
};
