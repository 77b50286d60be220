#include "data/tables/items/RepairCostRateTable.h"

#include "core/ids/goods.h"

namespace TableData {
float RepairCostRateTable::GetRepairCurrencyRate(ControllerGradeType grade, int32_t level)
{
    const Row* row = Find([&](const Row& each) { return each.level == level; });
    if (!row || grade < ControllerGradeType::Common || grade > ControllerGradeType::Legendary)
        return 0;
    return row->TypeCost()[static_cast<size_t>(grade) - 1];
}
} // namespace TableData
