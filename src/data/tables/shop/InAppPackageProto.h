#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A package that is sold for money. Nothing reads these rows yet.
struct InAppPackageProto {
    int32_t inAppPackageIndex = 0;
    int32_t inAppPackageGroup = 0;
    int32_t applyMarket = 0;
    int32_t inAppPackageType = 0;
    int32_t instantGiveGoodsGroup = 0;
    int32_t conditionGiveGoodsGroup = 0;
    int32_t priceType = 0;
    int32_t priceValue = 0;
    int32_t beforeDiscountPriceValue = 0;
    int32_t activateTime = 0;
    int32_t inAppPackageVisible = 0;
    int32_t inAppPackageSortOrder = 0;
    int32_t limitSellPeriod = 0;
    int64_t sellStartDateTime = 0;
    int64_t sellEndDateTime = 0;
    int32_t sellLimitType = 0;
    int32_t sellLimitTypeValue1 = 0;
    int32_t sellLimitTypeValue2 = 0;
    int32_t sellLimitTime = 0;
    int32_t buyAbleCountAccount = 0;
    int32_t buyAbleCountResetType = 0;
    int32_t buyAbleCountResetValue = 0;
    int32_t labelType = 0;
    int32_t packageDisplayTemplateType = 0;
    std::string thumbnailBig;
    std::string thumbnailSmall;
    std::string popupBanner;
    int32_t popupImgDisplayType1 = 0;
    int32_t popupImgDisplayType2 = 0;
    std::string inAppPackageNameTag;
    std::string inAppPackageDescTag;
    std::string inAppPackageDescTag2;
    std::string displayPriceAmount;
    std::string inAppItemCode;
    std::string inAppPackageDescTag1;
    int32_t giveTopazCount = 0;
    int32_t showPurchasedInAppPackage = 0;
    int32_t isSmartPackage = 0;
    std::string inAppPackageIcon;
    int32_t isAdsPackage = 0;
    int32_t adsLimitCount = 0;
    int32_t thumbnailSmallPresetIndex = 0;
    int32_t thumbnailBigPresetIndex = 0;
    int32_t popupBannerPresetIndex = 0;
    int32_t tabCategory = 0;
    int32_t discountRate = 0;
    std::string unlockTag;
    int32_t showInAdvanceType = 0;
    int32_t showInAdvanceValue = 0;
    int32_t instantBuyGoods = 0;
    int32_t isPersonalContents = 0;
    int32_t showInfoButton = 0;
    int32_t isCustomPackage = 0;
    int32_t giveVipExpCount = 0;

    FIELDS(InAppPackageProto, (2, inAppPackageIndex), (3, inAppPackageGroup), (4, applyMarket), (5, inAppPackageType),
           (6, instantGiveGoodsGroup), (7, conditionGiveGoodsGroup), (8, priceType), (9, priceValue),
           (10, beforeDiscountPriceValue), (11, activateTime), (12, inAppPackageVisible), (13, inAppPackageSortOrder),
           (14, limitSellPeriod), (15, sellStartDateTime), (16, sellEndDateTime), (17, sellLimitType),
           (18, sellLimitTypeValue1), (19, sellLimitTypeValue2), (20, sellLimitTime), (21, buyAbleCountAccount),
           (22, buyAbleCountResetType), (23, buyAbleCountResetValue), (24, labelType), (25, packageDisplayTemplateType),
           (27, thumbnailBig), (28, thumbnailSmall), (29, popupBanner), (30, popupImgDisplayType1),
           (31, popupImgDisplayType2), (34, inAppPackageNameTag), (35, inAppPackageDescTag), (36, inAppPackageDescTag2),
           (37, displayPriceAmount), (38, inAppItemCode), (40, inAppPackageDescTag1), (41, giveTopazCount),
           (42, showPurchasedInAppPackage), (43, isSmartPackage), (44, inAppPackageIcon), (45, isAdsPackage),
           (46, adsLimitCount), (47, thumbnailSmallPresetIndex), (48, thumbnailBigPresetIndex),
           (49, popupBannerPresetIndex), (50, tabCategory), (51, discountRate), (55, unlockTag),
           (56, showInAdvanceType), (57, showInAdvanceValue), (58, instantBuyGoods), (59, isPersonalContents),
           (60, showInfoButton), (61, isCustomPackage), (62, giveVipExpCount))
};
} // namespace TAV::Table::Protocol
