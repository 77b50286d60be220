#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerEnergyProto.h"

namespace TableData {
// Lists the energy for each number of controllers.
struct ControllerEnergyTable : BaseTableList<ControllerEnergyTable, ControllerEnergyProto> {};
} // namespace TableData
