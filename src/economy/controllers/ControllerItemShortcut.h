#pragma once
#include "core/diagnostics/NotBuilt.h"

namespace GameData {
class ShortCutData;
}

// Opens the screen of the controller items.
struct ControllerItemShortcut {
    static void ShortCut(const GameData::ShortCutData&) { return NotBuilt("ControllerItemShortcut::ShortCut"); }
};
