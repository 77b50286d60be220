#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A board of gifts for the days of a month. Nothing reads these rows yet.
struct DailyAttendanceProto {
    int32_t dailyAttendanceIndex = 0;
    std::string dailyAttendanceIndexString;
    std::string atlasName;
    std::string imageName;
    bool currentTable = false;
    int32_t nextDailyAttendanceIndex = 0;
    int32_t attendanceRewardGroup = 0;
    std::string dailyAttendanceNameTag;
    int32_t popupType = 0;
    int32_t resetType = 0;
    int32_t resetTypeValue = 0;
    std::string dailyAttendanceDescriptionTag;
    std::string dailyAttendanceDescription2Tag;

    int32_t index() const { return dailyAttendanceIndex; }

    FIELDS(DailyAttendanceProto, (2, dailyAttendanceIndex), (3, dailyAttendanceIndexString), (4, atlasName),
           (5, imageName), (7, currentTable), (9, nextDailyAttendanceIndex), (11, attendanceRewardGroup),
           (12, dailyAttendanceNameTag), (16, popupType), (19, resetType), (20, resetTypeValue),
           (21, dailyAttendanceDescriptionTag), (22, dailyAttendanceDescription2Tag))
};
} // namespace TAV::Table::Protocol
