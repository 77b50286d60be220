#include "data/tables/events/AttendanceRewardGroupProto.h"

#include "data/model/goods/DBGoods.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

DBData::Goods AttendanceRewardGroupProto::Item() const
{
    DBData::Goods goods;
    goods.m_goodsType = rewardType;
    goods.m_goodsIndex = contentsIndex;
    goods.m_goodsGrade = contentsGrade;
    goods.m_goodsLevel = contentsLevel;
    goods.m_goodsCount = contentsCount;
    return goods;
}

std::string AttendanceRewardGroupProto::ItemName() const
{
    return Item().Name();
}
} // namespace TAV::Table::Protocol
