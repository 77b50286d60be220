#pragma once
#include "core/diagnostics/NotBuilt.h"

namespace GameData {
class ShortCutData;
}

// Opens a tab of the inventory.
struct InventoryShortcut {
    static void ShortCut(const GameData::ShortCutData&) { return NotBuilt("InventoryShortcut::ShortCut"); }
};
