#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"

namespace GameData {
class Goods;
}

namespace TableData {
// Lists the goods of the gachas' line-ups.
struct GachaNormalGoodsGroupTable : BaseTableList<GachaNormalGoodsGroupTable, GachaNormalGoodsGroupProto> {
    static std::vector<const Row*> GetLineUpList(int32_t group)
    {
        return FindAll([&](const Row& row) { return row.gachaNormalGoodsGroup == group; });
    }

    // Nothing calls this yet.
    static std::vector<GameData::Goods> GetLineUpGoodsList(int32_t group);
};
} // namespace TableData
