#include "battle/combat/managers/CharacterManager.h"

#include "core/diagnostics/NotBuilt.h"

void CharacterManager::LoadCharacter(const CharacterProto*, bool, int32_t)
{
    return NotBuilt("CharacterManager::LoadCharacter");
}
