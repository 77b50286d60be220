#include "data/model/mastery/FighterMasteryEnchantData.h"

#include "core/ids/fighters.h"
#include "core/ids/goods.h"
#include "data/model/goods/Goods.h"
#include "data/tables/items/ItemTable.h"

FighterMasteryEnchantData::FighterMasteryEnchantData(MasteryEnchantCostType costType, int32_t itemIndex, int32_t count,
                                                     int32_t characterIndex, int32_t seq)
    : CostType(costType), Seq(seq)
{
    if (costType == MasteryEnchantCostType::Currency) {
        GoodsData = std::make_shared<GameData::Goods>(GoodsType::Currency, itemIndex, count);
        CurrencyType = static_cast<::CurrencyType>(itemIndex);
    } else if (costType == MasteryEnchantCostType::MasteryPoint) {
        const int32_t pointItem = TableData::ItemTable::GetMasteryItemIndex(characterIndex);
        GoodsData = std::make_shared<GameData::Goods>(GoodsType::Item, pointItem, count);
    }
}
