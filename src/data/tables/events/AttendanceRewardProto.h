#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A day of an attendance board.
struct AttendanceRewardProto {
    int32_t attendanceRewardIndex = 0;
    int32_t unused = 0;
    int32_t attendanceRewardGroup = 0;
    int32_t attendanceRewardStep = 0; // the day
    int32_t rewardIndex = 0;          // a reward group

    int32_t index() const { return attendanceRewardIndex; }

    FIELDS(AttendanceRewardProto, (2, attendanceRewardIndex), (3, unused), (4, attendanceRewardGroup),
           (5, attendanceRewardStep), (6, rewardIndex))
};
} // namespace TAV::Table::Protocol
