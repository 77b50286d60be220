#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/FighterLoadingTipProto.h"

namespace TableData {
// Names the fighters that loading tips are about. Nothing reads this table yet.
struct FighterLoadingTipTable : BaseTableList<FighterLoadingTipTable, FighterLoadingTipProto> {};
} // namespace TableData
