#include "data/tables/items/CurrencyExchangeTable.h"

namespace TableData {
std::vector<const CurrencyExchangeProto*> CurrencyExchangeTable::FindByGroup(int32_t groupIndex)
{
    std::vector<const Row*> rows = FindAll([&](const Row& row) { return row.currencyExchangeGroup == groupIndex; });
    std::ranges::stable_sort(rows, SortByOrder);
    return rows;
}
} // namespace TableData
