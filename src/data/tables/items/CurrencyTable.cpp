#include "data/tables/items/CurrencyTable.h"

namespace TableData {
std::string CurrencyTable::GetName(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->Name() : "-";
}

std::string CurrencyTable::GetIcon(int32_t index)
{
    const Row* row = Find(index);
    return row ? row->currencyIconSmall : "";
}
} // namespace TableData
