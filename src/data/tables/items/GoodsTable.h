#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/GoodsProto.h"

namespace TableData {
// Lists the kinds of goods.
struct GoodsTable : BaseTableList<GoodsTable, GoodsProto> {
    static const Row* FindByGoodsType(GoodsType goodsType)
    {
        return Find([&](const Row& row) { return row.goodsType == goodsType; });
    }

    // Returns "-" for a type without a row.
    static std::string GetName(GoodsType goodsType);
};
} // namespace TableData
