#pragma once
#include "core/ids.h"
#include "data/tables/BaseTable.h"
#include "data/tables/items/RepairCostRateProto.h"

namespace TableData {
// Lists the price rates of repairs. The rows have no index and are found by level.
struct RepairCostRateTable : BaseTableList<RepairCostRateTable, RepairCostRateProto> {
    // Returns 0 for an unknown grade or level.
    static float GetRepairCurrencyRate(ControllerGradeType grade, int32_t level);
};
} // namespace TableData
