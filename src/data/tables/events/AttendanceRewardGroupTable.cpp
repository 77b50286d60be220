#include "data/tables/events/AttendanceRewardGroupTable.h"

namespace TableData {
// --- Nothing calls these yet ---

std::vector<const AttendanceRewardGroupProto*> AttendanceRewardGroupTable::FindAll(int32_t rewardGroupIndex)
{
    std::vector<const Row*> rows =
        FindAll([&](const Row& row) { return row.attendanceRewardGroup == rewardGroupIndex; });
    std::ranges::stable_sort(rows, {}, &Row::giveTime);
    return rows;
}
} // namespace TableData
