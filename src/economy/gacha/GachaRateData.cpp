#include "economy/gacha/GachaRateData.h"

#include "data/tables/items/ItemTable.h"
#include "data/tables/shop/GachaNormalGoodsGroupProto.h"

GachaRateData::GachaRateData(const GachaNormalGoodsGroupProto& goods, float rate, bool isPickup)
    : Rate(rate), IsPickup(isPickup), IsEmpty(false)
{
    const ItemProto* item = TableData::ItemTable::Find(goods.contentsIndex);
    if (!item)
        return;
    Name = item->name();
    Thumbnail = item->szThumbNailPath();
}
