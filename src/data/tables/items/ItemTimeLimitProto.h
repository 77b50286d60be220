#pragma once
#include "core/ids.h"
#include "core/ids/goods.h"
#include "core/time/DateTime.h"

namespace TAV::Table::Protocol {
// Until when goods can be used, and what replaces them then. Nothing reads these rows yet.
struct ItemTimeLimitProto {
    int32_t itemTimeLimitIndex = 0;
    int32_t itemIndex = 0;          // 0 = all of the type
    int64_t timeLimitStartTime = 0; // ms since 1970, 0 = not set
    int64_t timeLimitEndTime = 0;   // ms since 1970, 0 = not set
    int32_t showNoticePopup = 0;
    GoodsType replaceGoodsType{};
    int32_t replaceGoodsIndex = 0;
    int32_t replaceGoodsCount = 0;
    GoodsType goodsType{};

    int32_t index() const { return itemTimeLimitIndex; }

    bool ExistEndTime() const { return timeLimitEndTime != 0; }

    bool ShowNoticePopup() const { return showNoticePopup != 0; }

    DateTime TimeLimitEndTime() const;
    bool Expired() const;

    // Tells whether the player is to be warned because the end comes within `minutes`.
    bool IsNearEnd(int32_t minutes) const;

    // Nothing calls these yet.

    bool IsReplaceItem() const { return replaceGoodsType != GoodsType::None; }

    DateTime TimeLimitStartTime() const;

    // Describes the time that is left until the end.
    std::string EndTimeLimitString() const;

    // Describes the time that is left until the start.
    std::string ItemUseOpenTimeString() const;

    // A row without an end time is never inside its window.
    bool IsInServerTime() const;

    FIELDS(ItemTimeLimitProto, (2, itemTimeLimitIndex), (3, itemIndex), (4, timeLimitStartTime), (5, timeLimitEndTime),
           (6, showNoticePopup), (7, replaceGoodsType), (8, replaceGoodsIndex), (9, replaceGoodsCount), (10, goodsType))
};
} // namespace TAV::Table::Protocol
