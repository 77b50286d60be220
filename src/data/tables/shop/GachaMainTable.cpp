#include "data/tables/shop/GachaMainTable.h"

namespace TableData {
std::vector<const GachaMainProto*> GachaMainTable::GetGachaList()
{
    std::vector<const Row*> rows = FindAll([](const Row& row) { return row.unused == 0; });
    std::ranges::stable_sort(rows, {}, &Row::listSortOrder);
    return rows;
}
} // namespace TableData
