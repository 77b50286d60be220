#pragma once
#include "core/ids/goods.h"
#include "data/tables/BaseTable.h"
#include "data/tables/items/ItemProto.h"

namespace TableData {
// Lists all items.
struct ItemTable : BaseTableList<ItemTable, ItemProto> {
    // Returns "-" for an unknown index.
    static std::string GetName(int32_t index);

    // Returns the item that counts a fighter's mastery points, or null.
    static const Row* GetMasteryItem(int32_t characterIndex)
    {
        return Find([&](const Row& row) {
            return row.itemType == ItemType::FighterMasteryPoint && row.characterIndex == characterIndex;
        });
    }

    // Returns 0 when the fighter has no mastery item.
    static int32_t GetMasteryItemIndex(int32_t characterIndex);

    // Returns 0 when the fighter has no cartridge.
    static int32_t GetFgitherCartridgeIndex(int32_t characterIndex);

    // Finds an item by its text key, ignoring case. Nothing calls this yet.
    static const Row* FindByString(std::string_view indexString);

    // Nothing calls this yet.
    static std::vector<const Row*> ListRequestUse(bool use)
    {
        return FindAll([&](const Row& row) { return (row.itemRequestUse != 0) == use; });
    }
};
} // namespace TableData
