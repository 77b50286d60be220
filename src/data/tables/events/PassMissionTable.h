#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/PassMissionProto.h"

namespace TableData {
// Lists the missions that earn pass experience.
struct PassMissionTable : BaseTableList<PassMissionTable, PassMissionProto> {
    // Missions without a description are left out.
    static std::vector<std::string> GetMissionDescList(int32_t missionGroup);
};
} // namespace TableData
