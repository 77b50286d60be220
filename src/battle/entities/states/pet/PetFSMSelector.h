#pragma once
#include "battle/Fwd.h"

// Changes a pet's state.
struct PetFSMSelector {
    static void Idle(Pet& pet);
    static void Move(Pet& pet);
    static void Dead(Pet& pet);
    static void Revival(Pet& pet);
    static void Gallery(Pet& pet);
    static void TagIn(Pet& pet);
    static void TagOut(Pet& pet);

    // A pet that is in a skill already takes `skill` as its current one without casting it.
    static void Skill(Pet& pet, ::Skill* skill);

    // Is refused while the pet plays along with its owner.
    static void GameWait(Pet& pet);
};
