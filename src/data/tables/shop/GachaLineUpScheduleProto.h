#pragma once
#include "core/time/DateTime.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// When the pick-up goods of a line-up apply. Give a line-up only one row: of several, the client reads the first.
struct GachaLineUpScheduleProto {
    int32_t gachaLineUpScheduleIndex = 0; // the line-up's group
    int32_t unused = 0;
    std::string gachaNormalGoodsGroupIndex; // indexes with commas between
    std::string useOpenTimeText;
    std::string useCloseTimeText;
    int64_t useOpenTime = 0;  // ms since 1970
    int64_t useCloseTime = 0; // ms since 1970

    int32_t index() const { return gachaLineUpScheduleIndex; }

    DateTime OpenTime() const;
    DateTime CloseTime() const;
    bool IsOpen() const;

    // Returns the indexes of the pick-up goods in GachaNormalGoodsGroupTable.
    std::vector<int32_t> GoodsGroupList() const;

    FIELDS(GachaLineUpScheduleProto, (2, gachaLineUpScheduleIndex), (3, unused), (4, gachaNormalGoodsGroupIndex),
           (5, useOpenTimeText), (6, useCloseTimeText), (7, useOpenTime), (8, useCloseTime))
};
} // namespace TAV::Table::Protocol
