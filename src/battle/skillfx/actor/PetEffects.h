#pragma once
#include "battle/skillfx/SkillEffectBase.h"
#include "core/ids/battle.h"
#include "engine/math/Math.h"

// The effects that coordinate pets with skills. All but the first do nothing in the wrong kind of actor's skill.

// In a pet's skill: holds the pet at its follow point. In a fighter's skill it stops the fighter's own movement.
class SkillEffectFixingPetPosition : public SkillEffectBase {
public:
    using SkillEffectBase::UpdateEffect;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    FIELDS_OF(SkillEffectFixingPetPosition, SkillEffectBase)
};

// In a pet's skill: puts the pet at its follow point, or where the skill's move would take it from there.
class SkillEffectPetMovePosition : public SkillEffectBase {
public:
    using MoveType = ids::SkillEffectPetMovePosition_MoveType;

    void Run() override;
    void StartEffect() override;
    void EndEffect() override;

    // Places the pet at the effect's start instead of at the end of the skill.
    bool m_immediateAccept = true;

    MoveType m_moveType = MoveType::ResetPosition; // ResetPosition is the follow point
    Vec3 m_offsetPosition;                         // metres, in the pet's space; only for SkillMoveLastPosition

    FIELDS_OF(SkillEffectPetMovePosition, SkillEffectBase, m_immediateAccept, m_moveType, m_offsetPosition)

private:
    std::optional<Vec3> FindDestination(const Pet& pet) const;
    void Execute();

    // Is empty when the skill has no move.
    std::optional<Vec3> m_destination;
};

// In a fighter's skill: changes how closely the fighter's pets follow.
class SkillEffectPetMoveFactor : public SkillEffectBase {
public:
    using SkillEffectBase::UpdateEffect;
    void UpdateEffect() override;
    void EndEffect() override;
    void EndEffectEmpty() override;

    float m_changeFactor = 0.8f; // the pets' smoothing time in seconds

    FIELDS_OF(SkillEffectPetMoveFactor, SkillEffectBase, m_changeFactor)

private:
    void RestoreFactors();

    bool m_holdsPets = false;
};

// In a fighter's skill: makes each of the fighter's pets cast a skill, which ends with this effect.
class SkillEffectPetSkillCast : public SkillEffectBase {
public:
    void StartEffect() override;
    void EndEffect() override;

    // The index string of the pets' skill.
    std::string m_petSkillString;

    FIELDS_OF(SkillEffectPetSkillCast, SkillEffectBase, m_petSkillString)
};
