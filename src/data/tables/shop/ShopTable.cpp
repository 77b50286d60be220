#include "data/tables/shop/ShopTable.h"

#include "core/ids/goods.h"

namespace TableData {
std::vector<const ShopProto*> ShopTable::ShopListWithoutPopupStore()
{
    std::vector<const Row*> rows = FindAll(
        [](const Row& row) { return row.IsOpen() && row.GoodsListType() != CorvaneShop_GoodsListType::POPUP_STORE; });
    std::ranges::stable_sort(rows, SortByOrder);
    return rows;
}
} // namespace TableData
