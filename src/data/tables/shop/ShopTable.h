#pragma once
#include "core/ids/goods.h"
#include "data/tables/BaseTable.h"
#include "data/tables/shop/ShopProto.h"

namespace TableData {
// Lists the tabs of the shop.
struct ShopTable : BaseTableList<ShopTable, ShopProto> {
    // Returns the open tabs in the order in which they are shown.
    static std::vector<const Row*> ShopListWithoutPopupStore();

    // Returns null when no popup store is open.
    static const Row* FindPopupStore()
    {
        return Find([](const Row& row) {
            return row.IsOpen() && row.GoodsListType() == CorvaneShop_GoodsListType::POPUP_STORE;
        });
    }

    static bool SortByOrder(const Row* a, const Row* b) { return a->sortOrder < b->sortOrder; }
};
} // namespace TableData
