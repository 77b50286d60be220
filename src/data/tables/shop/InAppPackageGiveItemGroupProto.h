#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An item in a package that is sold for money. Nothing reads these rows yet.
struct InAppPackageGiveItemGroupProto {
    int32_t inAppPackageGiveItemGroupIndex = 0;
    int32_t inAppPackageGiveItemGroup = 0;
    int32_t shopGoodsType = 0;
    int32_t giveItemIndex = 0;
    int32_t giveItemCount = 0;
    int32_t giveItemGrade = 0;
    int32_t giveItemLevel = 0;
    std::string shopGoodsNameTag;
    std::string shopGoodsDescTag;
    std::string thumbnail;
    int32_t rewardPreset = 0;

    FIELDS(InAppPackageGiveItemGroupProto, (2, inAppPackageGiveItemGroupIndex), (3, inAppPackageGiveItemGroup),
           (4, shopGoodsType), (5, giveItemIndex), (6, giveItemCount), (7, giveItemGrade), (8, giveItemLevel),
           (9, shopGoodsNameTag), (10, shopGoodsDescTag), (11, thumbnail), (12, rewardPreset))
};
} // namespace TAV::Table::Protocol
