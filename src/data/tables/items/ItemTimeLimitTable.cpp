#include "data/tables/items/ItemTimeLimitTable.h"

#include "core/ids/goods.h"

namespace TableData {
bool ItemTimeLimitTable::IsExpired(int32_t itemIndex)
{
    const Row* row = FindByItemIndex(itemIndex);
    return row && row->Expired();
}

bool ItemTimeLimitTable::IsDrawableNearItem(int32_t itemIndex, int32_t minutes)
{
    const Row* row = FindByItemIndex(itemIndex);
    return row && row->IsNearEnd(minutes);
}

const ItemTimeLimitProto* ItemTimeLimitTable::FindByItemIndex(int32_t itemIndex)
{
    const Row* own =
        Find([&](const Row& row) { return row.goodsType == GoodsType::Item && row.itemIndex == itemIndex; });
    return own ? own : Find([&](const Row& row) { return row.itemIndex == itemIndex; });
}

// --- Nothing calls these yet ---

bool ItemTimeLimitTable::IsInServerTime(GoodsType type, int32_t itemIndex)
{
    const Row* row = GetItemTimeLimit(type, itemIndex);
    return row && row->IsInServerTime();
}
} // namespace TableData
