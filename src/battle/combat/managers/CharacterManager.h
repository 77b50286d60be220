#pragma once
#include "core/patterns/ComponentSingleton.h"
#include "data/tables/Fwd.h"

// Loads, creates and steps the fighters of a battle.
class CharacterManager : public ComponentSingleton<CharacterManager> {
public:
    // Queues a fighter's template and thumbnail for loading. Revision 0 means the latest. Does nothing for null.
    void LoadCharacter(const CharacterProto* row, bool downloadOnly, int32_t revision);

    FIELDS_OF(CharacterManager, Component)
};
