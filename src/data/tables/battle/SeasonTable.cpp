#include "data/tables/battle/SeasonTable.h"

namespace TableData {
std::string SeasonTable::GetSeasonName(int32_t season)
{
    const Row* found = Find([&](const Row& row) { return row.order == season; });
    return found ? found->Name() : std::string();
}
} // namespace TableData
