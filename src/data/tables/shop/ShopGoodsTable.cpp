#include "data/tables/shop/ShopGoodsTable.h"

#include "core/text/StringExts.h"

namespace TableData {
std::vector<const ShopGoodsProto*> ShopGoodsTable::ShopGoods(int32_t shopIndex)
{
    std::vector<const Row*> rows = FindAll([&](const Row& row) { return row.shopIndex == shopIndex && row.IsOpen(); });
    std::ranges::stable_sort(rows, SortByOrder);
    return rows;
}

// --- Nothing calls these yet ---

const ShopGoodsProto* ShopGoodsTable::FindByItemId(std::string_view itemId)
{
    return Find([&](const Row& row) { return StringExts::EqualsIgnoreCase(row.priceIndex, itemId); });
}
} // namespace TableData
