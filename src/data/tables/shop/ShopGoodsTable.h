#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/ShopGoodsProto.h"

namespace TableData {
// Lists the goods on sale.
struct ShopGoodsTable : BaseTableList<ShopGoodsTable, ShopGoodsProto> {
    // Returns the goods that a tab shows now, in their order.
    static std::vector<const Row*> ShopGoods(int32_t shopIndex);

    // Finds goods by the store's product id, ignoring case.
    static const Row* FindByItemId(std::string_view itemId);

    static bool SortByOrder(const Row* a, const Row* b) { return a->sortOrder < b->sortOrder; }
};
} // namespace TableData
