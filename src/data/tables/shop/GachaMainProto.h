#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// A gacha. Nothing reads isSignRate, gradeRate, detailsInfo and the price in tokens.
struct GachaMainProto {
    int32_t gachaMainIndex = 0;
    int32_t unused = 0; // not 0 = not offered
    GachaType gachaType{};
    std::string nameTag;
    std::string descTag;
    int32_t listSortOrder = 0;
    int32_t selectPickupCount = 0;
    float selectPickupRate = 0; // percent, for each pick-up
    int32_t isSignRate = 0;
    int32_t gradeRate = 0;
    int32_t gachaGroup = 0;
    std::string normalGoodsGroup; // line-up groups with commas between
    std::string buttonString;
    std::string backgroundImage;
    std::string useTokenIndex;
    int32_t useTokenCount = 0;
    int32_t detailsInfo = 0;

    int32_t index() const { return gachaMainIndex; }

    std::string Name() const;
    std::string Desc() const;
    std::string ButtonName() const;

    std::vector<int32_t> LineUpGroupList() const;

    // Nothing calls these yet.

    bool IsShowRate() const { return isSignRate == 1; }

    // Returns 0 when `useTokenIndex` is not a number.
    int32_t TokenIndex() const;

    FIELDS(GachaMainProto, (2, gachaMainIndex), (3, unused), (4, gachaType), (5, nameTag), (6, descTag),
           (7, listSortOrder), (8, selectPickupCount), (9, selectPickupRate), (10, isSignRate), (11, gradeRate),
           (12, gachaGroup), (13, normalGoodsGroup), (14, buttonString), (15, backgroundImage), (16, useTokenIndex),
           (17, useTokenCount), (18, detailsInfo))
};
} // namespace TAV::Table::Protocol
