#include "data/tables/items/GoodsTable.h"

namespace TableData {
std::string GoodsTable::GetName(GoodsType goodsType)
{
    const Row* row = FindByGoodsType(goodsType);
    return row ? row->Name() : "-";
}
} // namespace TableData
