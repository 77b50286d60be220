#pragma once
#include "core/ids.h"

namespace DBData {
struct Goods;
}

namespace TAV::Table::Protocol {
// A gift of an attendance day. Nothing reads these rows yet.
struct AttendanceRewardGroupProto {
    int32_t attendanceRewardGroupIndex = 0;
    std::string attendanceRewardGroupIndexString;
    int32_t attendanceRewardGroup = 0;
    int32_t giveTime = 0;
    GoodsType rewardType{};
    int32_t contentsIndex = 0;
    int32_t contentsGrade = 0;
    int32_t contentsLevel = 0;
    int32_t contentsCount = 0;
    int32_t displayRewardPage = 0;
    int32_t attendanceType = 0;
    int32_t rewardGroup = 0;

    int32_t index() const { return attendanceRewardGroupIndex; }

    // Nothing calls these yet.

    DBData::Goods Item() const;
    std::string ItemName() const;

    FIELDS(AttendanceRewardGroupProto, (2, attendanceRewardGroupIndex), (3, attendanceRewardGroupIndexString),
           (4, attendanceRewardGroup), (5, giveTime), (6, rewardType), (8, contentsIndex), (9, contentsGrade),
           (10, contentsLevel), (11, contentsCount), (12, displayRewardPage), (13, attendanceType), (14, rewardGroup))
};
} // namespace TAV::Table::Protocol
