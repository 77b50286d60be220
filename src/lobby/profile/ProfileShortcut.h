#pragma once
#include "core/diagnostics/NotBuilt.h"

namespace GameData {
class ShortCutData;
}

// Opens a page of the profile.
struct ProfileShortcut {
    static void ShortCut(const GameData::ShortCutData&) { return NotBuilt("ProfileShortcut::ShortCut"); }
};
