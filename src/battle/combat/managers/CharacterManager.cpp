#include "battle/combat/managers/CharacterManager.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(CharacterManager);

void CharacterManager::LoadCharacter(const CharacterProto*, bool, int32_t)
{
    return NotBuilt("CharacterManager::LoadCharacter");
}
