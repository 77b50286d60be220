#pragma once
#include "battle/entities/base/CharacterInitializer.h"

// A fighter whose skills are set up later, as a lesson needs them.
class CharacterInitializer_My_Tutorial : public CharacterInitializer_My {
public:
    void SetBattle(BaseEntity* entity) override;
};
