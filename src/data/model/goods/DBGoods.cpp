#include "data/model/goods/DBGoods.h"

#include "core/ids/goods.h"
#include "data/tables/fighters/CharacterTable.h"
#include "data/tables/items/CurrencyTable.h"
#include "data/tables/items/GoodsTable.h"
#include "data/tables/items/ItemTable.h"

namespace DBData {
namespace {
struct GoodsTexts {
    std::string name;
    std::string description;
};

GoodsTexts TextsOf(const Goods& goods)
{
    if (!goods.m_goodsTable)
        goods.m_goodsTable = TableData::GoodsTable::FindByGoodsType(goods.m_goodsType);
    if (!goods.m_goodsTable)
        return {};

    switch (goods.m_goodsTable->goodsType) {
    case GoodsType::Currency:
        if (const CurrencyProto* row = TableData::CurrencyTable::Find(goods.m_goodsIndex))
            return {row->Name(), row->Desc()};
        return {};
    case GoodsType::Character:
        if (const CharacterProto* row = TableData::CharacterTable::Find(goods.m_goodsIndex))
            return {row->name(), row->description()};
        return {};
    case GoodsType::Item:
        if (const ItemProto* row = TableData::ItemTable::Find(goods.m_goodsIndex))
            return {row->name(), row->description()};
        return {};
    default: return {goods.m_goodsTable->Name(), goods.m_goodsTable->Description()};
    }
}
} // namespace

Goods::Goods(const Item& item)
    : m_goodsTable(TableData::GoodsTable::FindByGoodsType(GoodsType::Item)), m_goodsType(GoodsType::Item),
      m_goodsIndex(item.m_itemIndex), m_goodsGrade(1), m_goodsCount(item.m_count)
{}

Goods::Goods(const GoodsProto* goodsTable, int64_t count)
    : m_goodsTable(goodsTable), m_goodsGrade(1), m_goodsCount(count)
{
    if (!goodsTable)
        return;
    m_goodsType = goodsTable->goodsType;
    m_goodsIndex = goodsTable->goodsIndex;
}

Goods::Goods(const CurrencyProto& currencyTable, int64_t count)
    : m_goodsTable(TableData::GoodsTable::FindByGoodsType(GoodsType::Currency)), m_goodsType(GoodsType::Currency),
      m_goodsIndex(currencyTable.index()), m_goodsGrade(1), m_goodsCount(count)
{}

Goods::Goods(const CurrencyProto& currencyTable, double doubleValue) : Goods(currencyTable, int64_t{0})
{
    m_goodsDoubleValue = doubleValue;
}

// --- Nothing calls these yet ---

std::string Goods::Name() const
{
    return TextsOf(*this).name;
}

std::string Goods::Description() const
{
    return TextsOf(*this).description;
}
} // namespace DBData
