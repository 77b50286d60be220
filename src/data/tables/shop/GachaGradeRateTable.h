#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/GachaGradeRateProto.h"

namespace TableData {
// Lists how likely the gachas give each grade. Nothing reads this table yet.
struct GachaGradeRateTable : BaseTableList<GachaGradeRateTable, GachaGradeRateProto> {};
} // namespace TableData
