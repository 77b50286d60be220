#include "data/tables/items/ItemTable.h"

#include "core/ids/goods.h"
#include "core/text/StringExts.h"

namespace TableData {
std::string ItemTable::GetName(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->name() : "-";
}

int32_t ItemTable::GetMasteryItemIndex(int32_t characterIndex)
{
    const Row* row = GetMasteryItem(characterIndex);
    return row ? row->index() : 0;
}

int32_t ItemTable::GetFgitherCartridgeIndex(int32_t characterIndex)
{
    const Row* row = Find([&](const Row& each) {
        return each.itemType == ItemType::FighterCartridge && each.characterIndex == characterIndex;
    });
    return row ? row->index() : 0;
}

// --- Nothing calls these yet ---

const ItemProto* ItemTable::FindByString(std::string_view indexString)
{
    return Find([&](const Row& row) { return StringExts::EqualsIgnoreCase(row.itemIndexString, indexString); });
}
} // namespace TableData
