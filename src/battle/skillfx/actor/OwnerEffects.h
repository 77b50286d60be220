#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "engine/math/Math.h"

// Small effects that act on the fighter who casts the skill.

// Turns the owner to face a direction.
class SkillEffectActorTurn : public SkillEffectBase {
public:
    using Direction = ids::SkillEffectActorTurn_Direction;

    void StartEffect() override;

    // The nearest moving entity above the effect, or null. It need not be an actor.
    MovingEntity* MovingOwner();

    Direction m_direction = Direction::Left;

    FIELDS_OF(SkillEffectActorTurn, SkillEffectBase, m_direction)

private:
    Ref<MovingEntity> m_movingOwner;
};

// Replaces the forces on the owner.
class SkillEffectAddForce : public SkillEffectBase {
public:
    void StartEffect() override;

    // Metres a second, in the owner's space. Drag slows it.
    Vec3 m_force;

    FIELDS_OF(SkillEffectAddForce, SkillEffectBase, m_force)
};

// Tells the owner's animator that the owner is falling.
class SkillEffectAirborne : public SkillEffectBase {
public:
    void StartEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectAirborne, SkillEffectBase)

private:
    void SetFalling(bool isFalling);
};

struct SkillEffectMovementSpeedMemento {
    float m_fOriginalSpeed = 0;
    FIELDS(SkillEffectMovementSpeedMemento, m_fOriginalSpeed)
};

// Multiplies the owner's walking speed. A result of 0 or less changes nothing.
class SkillEffectMovementSpeed : public SkillEffectBase {
public:
    void Reset() override;
    void StartEffect() override;
    void EndEffect() override;

    float m_fRatio = 0; // a factor

    FIELDS_OF(SkillEffectMovementSpeed, SkillEffectBase, m_fRatio)

private:
    Saved<SkillEffectMovementSpeedMemento> m_state{this};
};

// Plays a grab clip on the fighter whom the owner holds, and lets go at its end. It cancels the skill when nobody is
// held.
class SkillEffectCatchAnimation : public SkillEffectBase {
public:
    void OnCreated() override;
    void PreLoad() override;
    void Release() override;
    void StartEffect() override;
    void EndEffect() override;

    Ref<AnimationClip> m_catchAnimationClip; // moves the nodes that carry the victim

    // The number of the reaction with which the victim is released.
    int32_t m_catchedEndAnimation = 0;

    FIELDS_OF(SkillEffectCatchAnimation, SkillEffectBase, m_catchAnimationClip, m_catchedEndAnimation)
};

// Marks an add-on for the author. The game doesn't read it.
class SkillAddOn_FirstHit : public Component {
    FIELDS_OF(SkillAddOn_FirstHit, Component)
};
