#include "data/tables/shop/GachaNormalGoodsGroupTable.h"

#include "data/model/goods/Goods.h"

namespace TableData {
// --- Nothing calls these yet ---

std::vector<GameData::Goods> GachaNormalGoodsGroupTable::GetLineUpGoodsList(int32_t group)
{
    std::vector<GameData::Goods> goods;
    for (const Row* row : GetLineUpList(group))
        goods.emplace_back(row->rewardType, row->contentsIndex, row->goodsCount);
    return goods;
}
} // namespace TableData
