#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/CurrencyExchangeProto.h"

namespace TableData {
// Lists the exchanges between currencies.
struct CurrencyExchangeTable : BaseTableList<CurrencyExchangeTable, CurrencyExchangeProto> {
    // Returns the exchanges of a group in the order in which they are shown.
    static std::vector<const Row*> FindByGroup(int32_t groupIndex);

    static bool SortByOrder(const Row* a, const Row* b)
    {
        return std::pair(a->order, a->index()) < std::pair(b->order, b->index());
    }
};
} // namespace TableData
