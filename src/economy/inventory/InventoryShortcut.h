#pragma once

namespace GameData {
class ShortCutData;
}

// Opens a tab of the inventory.
struct InventoryShortcut {
    // The sub-index is an InventoryTabType or the tab's position among the visible tabs. Without one, the first opens.
    static void ShortCut(const GameData::ShortCutData& target);
};
