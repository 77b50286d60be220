#include "lobby/fighters/CharacterInfoShortcut.h"

#include "core/diagnostics/NotBuilt.h"

void CharacterInfoShortcut::ShortCut(const GameData::ShortCutData&)
{
    return NotBuilt("CharacterInfoShortcut::ShortCut");
}
