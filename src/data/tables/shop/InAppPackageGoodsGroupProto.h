#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// Goods of a package that is sold for money, and when they are given. Nothing reads these rows yet.
struct InAppPackageGoodsGroupProto {
    int32_t inAppPackageGoodsGroupIndex = 0;
    int32_t inAppPackageGoodsGroup = 0;
    int32_t giveType = 0;
    int32_t giveConditionType = 0;
    int32_t giveConditionValue = 0;
    int32_t shopGoodsSortOrder = 0;
    std::string thumbnail;
    std::string shopGoodsNameTag;
    std::string shopGoodsDescTag;
    int32_t giveItemGroup = 0;
    std::string customGoodsGroupArray;
    int32_t customSlotCount = 0;

    FIELDS(InAppPackageGoodsGroupProto, (2, inAppPackageGoodsGroupIndex), (3, inAppPackageGoodsGroup), (9, giveType),
           (10, giveConditionType), (11, giveConditionValue), (12, shopGoodsSortOrder), (13, thumbnail),
           (14, shopGoodsNameTag), (15, shopGoodsDescTag), (16, giveItemGroup), (17, customGoodsGroupArray),
           (18, customSlotCount))
};
} // namespace TAV::Table::Protocol
