#include "data/tables/items/RewardGroupProto.h"

#include "data/model/goods/DBGoods.h"
#include "data/model/rewards/RewardData.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

DBData::Goods RewardGroupProto::Goods() const
{
    DBData::Goods goods;
    goods.m_goodsType = goodsType;
    goods.m_goodsIndex = goodsTypeIndex;
    goods.m_goodsCount = ShowRewardCount() ? contentsCountMin : 0;
    return goods;
}

GameData::RewardData RewardGroupProto::ToRewardData() const
{
    return GameData::RewardData(*this);
}
} // namespace TAV::Table::Protocol
