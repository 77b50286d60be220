#include "data/tables/events/PassMissionTable.h"

namespace TableData {
std::vector<std::string> PassMissionTable::GetMissionDescList(int32_t missionGroup)
{
    std::vector<std::string> descriptions;
    for (const Row& row : Iter())
        if (row.passMissionGroup == missionGroup)
            descriptions.push_back(row.Desc());
    std::erase(descriptions, "");
    return descriptions;
}
} // namespace TableData
