#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// Goods that a gacha's line-up or a ticket can give. All but a gacha's pick-ups are equally likely: nothing reads
// fixedrate, contentsGrade and sortOrder.
struct GachaNormalGoodsGroupProto {
    int32_t gachaNormalGoodsGroupIndex = 0;
    int32_t unused = 0;
    int32_t gachaNormalGoodsGroup = 0;
    GoodsType rewardType{};
    int32_t contentsIndex = 0;
    int32_t contentsGrade = 0;
    int32_t goodsCount = 0;
    float fixedrate = 0;
    int32_t sortOrder = 0;

    int32_t index() const { return gachaNormalGoodsGroupIndex; }

    // Nothing calls this yet.
    float FixedRate() const { return fixedrate / 100; }

    FIELDS(GachaNormalGoodsGroupProto, (2, gachaNormalGoodsGroupIndex), (3, unused), (4, gachaNormalGoodsGroup),
           (5, rewardType), (6, contentsIndex), (7, contentsGrade), (8, goodsCount), (9, fixedrate), (10, sortOrder))
};
} // namespace TAV::Table::Protocol
