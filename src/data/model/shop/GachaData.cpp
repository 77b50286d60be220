#include "data/model/shop/GachaData.h"

#include "data/tables/shop/GachaLineUpScheduleTable.h"
#include "data/tables/shop/GachaMainProto.h"
#include "data/tables/shop/GachaNormalGoodsGroupTable.h"
#include "data/tables/shop/GachaNormalGroupTable.h"

GachaData::GachaData() : IsItemSummon(true) {}

GachaData::GachaData(const GachaMainProto* mainTable) : m_mainTable(mainTable)
{
    const auto prices = TableData::GachaNormalGroupTable::GetNormalGroupTable(Row().gachaGroup);
    for (int32_t button = 0; button < GachaButtonCount && button < std::ssize(prices); ++button) {
        Category[button] = prices[button]->normalCategory;
        PriceType[button] = prices[button]->priceType;
        PriceIndex[button] = prices[button]->priceIndex;
        PriceValue[button] = prices[button]->priceValue;
    }
}

const GachaMainProto& GachaData::Row() const
{
    static const GachaMainProto none;
    return m_mainTable ? *m_mainTable : none;
}

int32_t GachaData::Index() const
{
    return Row().index();
}

GachaType GachaData::Type() const
{
    return Row().gachaType;
}

std::string GachaData::Name() const
{
    return Row().Name();
}

std::string GachaData::Desc() const
{
    return Row().Desc();
}

std::string GachaData::ButtonName() const
{
    return Row().ButtonName();
}

const std::string& GachaData::GachaBgPath() const
{
    return Row().backgroundImage;
}

int32_t GachaData::PickupMaxCount() const
{
    return Row().selectPickupCount;
}

float GachaData::PickupRate() const
{
    return Row().selectPickupRate;
}

std::vector<int32_t> GachaData::LineUpGroupList() const
{
    return Row().LineUpGroupList();
}

std::vector<const GachaNormalGoodsGroupProto*> GachaData::GetLineupGroupList() const
{
    std::vector<const GachaNormalGoodsGroupProto*> goods;
    for (int32_t group : LineUpGroupList())
        for (const GachaNormalGoodsGroupProto* row : TableData::GachaNormalGoodsGroupTable::GetLineUpList(group))
            goods.push_back(row);
    return goods;
}

std::vector<int32_t> GachaData::GetPickupList() const
{
    std::vector<int32_t> pickups;
    for (int32_t group : LineUpGroupList()) {
        const GachaLineUpScheduleProto* schedule = TableData::GachaLineUpScheduleTable::Find(group);
        if (!schedule || !schedule->IsOpen())
            continue;
        for (int32_t goods : schedule->GoodsGroupList())
            if (std::ssize(pickups) < PickupMaxCount())
                pickups.push_back(goods);
    }
    return pickups;
}
