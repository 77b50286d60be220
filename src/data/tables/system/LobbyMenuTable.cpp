#include "data/tables/system/LobbyMenuTable.h"

namespace TableData {
std::vector<const LobbyMenuProto*> LobbyMenuTable::AllMenu()
{
    std::vector<const Row*> rows = CloneData();
    std::ranges::stable_sort(rows, SortByOrder);
    return rows;
}
} // namespace TableData
