#pragma once

namespace GameData {
class ShortCutData;
}

// Opens a page of the local player's profile.
struct ProfileShortcut {
    // A page that the profile doesn't have gives the summary. Shortcuts to other screens do nothing.
    static void ShortCut(const GameData::ShortCutData& target);
};
