#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ItemTimeLimitProto.h"

namespace TableData {
// Lists the goods that can be used only for a time. Nothing reads this table yet.
struct ItemTimeLimitTable : BaseTableList<ItemTimeLimitTable, ItemTimeLimitProto> {
    // An index of 0, in the row or in the argument, matches all goods of the type.
    static const Row* GetItemTimeLimit(GoodsType type, int32_t itemIndex)
    {
        return Find([&](const Row& row) {
            return row.goodsType == type && (itemIndex == 0 || row.itemIndex == 0 || row.itemIndex == itemIndex);
        });
    }

    // Returns false for goods without a limit. Nothing calls this yet.
    static bool IsInServerTime(GoodsType type, int32_t itemIndex);

    static bool IsExpired(int32_t itemIndex);

    // Tells whether the player is to be warned because the item ends within `minutes`.
    static bool IsDrawableNearItem(int32_t itemIndex, int32_t minutes);

    static std::vector<const Row*> GetItemTimeLimitNearList(int32_t minutes)
    {
        return FindAll([&](const Row& row) { return row.IsNearEnd(minutes); });
    }

    // Goods of several types may share an index. The item's own row wins; without one, the first of any type answers.
    static const Row* FindByItemIndex(int32_t itemIndex);
};
} // namespace TableData
