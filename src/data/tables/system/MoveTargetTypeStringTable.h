#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/MoveTargetTypeStringProto.h"

namespace TableData {
// Lists the names of the jumps to other screens. Nothing reads this table yet.
struct MoveTargetTypeStringTable : BaseTableList<MoveTargetTypeStringTable, MoveTargetTypeStringProto> {};
} // namespace TableData
