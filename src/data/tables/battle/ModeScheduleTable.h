#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/battle/ModeScheduleProto.h"

namespace TableData {
// Lists the hours in which the modes of a season are open.
struct ModeScheduleTable : BaseTableList<ModeScheduleTable, ModeScheduleProto> {
    static std::vector<const Row*> GetDataList(int32_t scheduleGroup)
    {
        return FindAll([&](const Row& row) { return row.modeScheduleGroup == scheduleGroup; });
    }
};
} // namespace TableData
