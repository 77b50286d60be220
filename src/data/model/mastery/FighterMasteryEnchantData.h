#pragma once
#include "core/ids.h"

#include <memory>

namespace GameData {
class Goods;
}

// One of the three costs of raising a mastery stat.
struct FighterMasteryEnchantData {
    FighterMasteryEnchantData(MasteryEnchantCostType costType, int32_t itemIndex, int32_t count, int32_t characterIndex,
                              int32_t seq);

    // Null unless the cost is a currency or mastery points.
    std::shared_ptr<GameData::Goods> GoodsData;

    MasteryEnchantCostType CostType{};

    // 0 unless the cost is a currency.
    ::CurrencyType CurrencyType{};

    int32_t Seq = 0; // 1 to 3
};
