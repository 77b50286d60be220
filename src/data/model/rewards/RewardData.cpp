#include "data/model/rewards/RewardData.h"

#include "core/ids/goods.h"
#include "data/model/goods/DBGoods.h"
#include "data/model/goods/Item.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"
#include "data/tables/items/RewardGroupProto.h"

namespace GameData {
// --- Nothing calls these yet ---

RewardData::RewardData(const RewardGroupProto& row)
    : Goods(std::make_shared<DBData::Goods>(row.Goods())), GoodsIndex(row.goodsTypeIndex), GoodsType(row.goodsType),
      Count(row.showRewardCount == 1 ? row.contentsCountMin : 0)
{
    const ItemProto* item = GoodsType == GoodsType::Item ? TableData::ItemTable::Find(GoodsIndex) : nullptr;
    const CharacterProto* fighter =
        GoodsType == GoodsType::Character ? TableData::CharacterTable::Find(GoodsIndex) : nullptr;
    if (item) {
        DescribeItem(*item);
    } else if (fighter) {
        Name = fighter->name();
        Description = fighter->description();
    } else if (const GoodsProto* kind = TableData::GoodsTable::FindByGoodsType(GoodsType)) {
        Name = kind->Name();
        Description = kind->Description();
    }
}

RewardData::RewardData(const ItemProto& item, int32_t count)
    : GoodsIndex(item.itemIndex), GoodsType(GoodsType::Item), Grade(item.itemGrade), Count(count)
{
    DescribeItem(item);
}

void RewardData::DescribeItem(const ItemProto& item)
{
    Name = item.name();
    Description = item.description();
    Thumbnail = item.thumbnail;
}

std::shared_ptr<Item> RewardData::ToItemData() const
{
    const ItemProto* row = GoodsType == GoodsType::Item ? TableData::ItemTable::Find(GoodsIndex) : nullptr;
    if (!row)
        return nullptr;
    auto item = std::make_shared<Item>(row);
    item->SetCount(Count);
    return item;
}
} // namespace GameData
