#pragma once
#include "battle/entities/traits/CharacterOnDamageBase.h"

// Reacts to hits, and loses only the hit points that the server reports.
class CharacterOnDamage_Duel : public CharacterOnDamageBase {
public:
    void ApplyDamage(Actor*, Actor*, Fixed64, bool) override {}
};
