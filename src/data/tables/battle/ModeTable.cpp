#include "data/tables/battle/ModeTable.h"

namespace TableData {
std::string ModeTable::GetName(int32_t modeIndex)
{
    const Row* row = Find(modeIndex);
    return row ? row->Name() : "-";
}

std::vector<int32_t> ModeTable::GetAllModeIndexList()
{
    std::vector<int32_t> indexes;
    for (const Row& row : Iter())
        if (indexes.empty() || indexes.back() != row.modeIndex)
            indexes.push_back(row.modeIndex);
    return indexes;
}
} // namespace TableData
