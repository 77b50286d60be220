#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MintingGradeProto.h"

namespace TableData {
// Lists the chances of the grades of a minted box. Nothing reads this table yet.
struct MintingGradeTable : BaseTableList<MintingGradeTable, MintingGradeProto> {};
} // namespace TableData
