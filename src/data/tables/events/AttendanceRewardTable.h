#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AttendanceRewardProto.h"

namespace TableData {
// Lists the days of the attendance boards.
struct AttendanceRewardTable : BaseTableList<AttendanceRewardTable, AttendanceRewardProto> {
    static std::vector<const Row*> GetRewardList(int32_t rewardGroup)
    {
        return FindAll([&](const Row& row) { return row.attendanceRewardGroup == rewardGroup; });
    }
};
} // namespace TableData
