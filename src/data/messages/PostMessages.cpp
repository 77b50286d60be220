#include "data/messages/PostMessages.h"

#include "data/model/goods/Goods.h"
#include "data/tables/items/GoodsTable.h"

std::shared_ptr<GameData::Goods> PostRead::Reward() const
{
    const GoodsProto* table = TableData::GoodsTable::FindByGoodsType(static_cast<GoodsType>(contentsType));
    return table ? std::make_shared<GameData::Goods>(table, contentsIndex, contentsCount) : nullptr;
}
