#pragma once
#include "battle/combat/controllers/Battle.h"

// A pet's battle component. A pet's skills cost nothing and only show: they run without hit volumes and projectiles.
class PetBattleController : public Battle {
public:
    void Initialize(Actor* owner) override;

    // Sets up the skills from their table rows. Call it after Initialize.
    void InitializeSkills();

    // Is null when the owner is no pet.
    Pet* pet();

private:
    void InitializeSkill(Skill* skill, const SkillDataLookup& lookUp, AnimationState state);
};
