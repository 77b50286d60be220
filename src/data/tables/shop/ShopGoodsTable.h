#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/ShopGoodsProto.h"

namespace TableData {
// Lists the goods on sale.
struct ShopGoodsTable : BaseTableList<ShopGoodsTable, ShopGoodsProto> {
    // Returns the goods that a tab shows now, in their order.
    static std::vector<const Row*> ShopGoods(int32_t shopIndex);

    static bool SortByOrder(const Row* a, const Row* b) { return a->sortOrder < b->sortOrder; }

    // Finds goods by the store's product id, ignoring case. Nothing calls this yet.
    static const Row* FindByItemId(std::string_view itemId);
};
} // namespace TableData
