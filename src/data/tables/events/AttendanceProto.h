#pragma once
#include "core/ids.h"
#include "core/time/DateTime.h"

namespace TAV::Table::Protocol {
// A board of gifts for days on which the player signs in. Nothing reads accountType.
struct AttendanceProto {
    int32_t attendanceIndex = 0;
    int32_t unused = 0;
    int32_t accountType = 0;
    AttendanceType isPersonalType{};
    std::string attendanceNameTag;
    std::string attendanceNameTag2;
    int32_t eventAttendanceDayCount = 0;
    std::string openTimeText;
    int64_t openTime = 0; // ms since 1970
    std::string closeTimeText;
    int64_t closeTime = 0; // ms since 1970
    std::string extraEndTimeText;
    int64_t extraEndTime = 0; // ms since 1970, 0 = none
    std::string eventAttendanceBg;
    int32_t attendanceRewardGroup = 0;

    int32_t index() const { return attendanceIndex; }

    std::string Name() const;
    std::string Desc() const;
    DateTime OpenTime() const;

    // An extra end time replaces the regular one.
    DateTime CloseTime() const;

    bool IsOpen() const;

    FIELDS(AttendanceProto, (2, attendanceIndex), (3, unused), (4, accountType), (5, isPersonalType),
           (6, attendanceNameTag), (7, attendanceNameTag2), (8, eventAttendanceDayCount), (9, openTimeText),
           (10, openTime), (11, closeTimeText), (12, closeTime), (13, extraEndTimeText), (14, extraEndTime),
           (15, eventAttendanceBg), (16, attendanceRewardGroup))
};
} // namespace TAV::Table::Protocol
