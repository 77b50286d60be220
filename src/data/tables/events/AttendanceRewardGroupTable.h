#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/AttendanceRewardGroupProto.h"

namespace TableData {
// Lists the gifts of attendance days. Nothing reads this table yet.
struct AttendanceRewardGroupTable : BaseTableList<AttendanceRewardGroupTable, AttendanceRewardGroupProto> {
    using BaseTableList::Find;
    using BaseTableList::FindAll;

    static const Row* Find(int32_t rewardGroupIndex, int32_t giveTime)
    {
        return Find(
            [&](const Row& row) { return row.attendanceRewardGroup == rewardGroupIndex && row.giveTime == giveTime; });
    }

    // Returns the gifts of a group in the order in which they are given.
    static std::vector<const Row*> FindAll(int32_t rewardGroupIndex);
};
} // namespace TableData
