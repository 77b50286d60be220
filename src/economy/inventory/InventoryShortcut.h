#pragma once

namespace GameData {
class ShortCutData;
}

// Opens a tab of the inventory.
struct InventoryShortcut {
    // The sub-index is the tab's position among the visible tabs.
    static void ShortCut(const GameData::ShortCutData& target);
};
