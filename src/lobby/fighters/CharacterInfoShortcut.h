#pragma once

namespace GameData {
class ShortCutData;
}

// Opens a page of a fighter's information.
struct CharacterInfoShortcut {
    // The sub-index names the fighter. Does nothing for one that the player doesn't own.
    static void ShortCut(const GameData::ShortCutData& target);
};
