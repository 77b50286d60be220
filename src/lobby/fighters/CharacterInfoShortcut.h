#pragma once
#include "core/ids.h"
#include "data/model/fighters/Cards.h"

namespace GameData {
class ShortCutData;
}

// Opens a page of a fighter's information.
struct CharacterInfoShortcut {
    // The sub-index names the fighter. For an unknown one, only the open popups are closed.
    static void ShortCut(const GameData::ShortCutData& target);

    // Does nothing for a type that names no tab.
    static void ChangeScene(CharacterData::CardPtr card, ShortCutType type);
};
