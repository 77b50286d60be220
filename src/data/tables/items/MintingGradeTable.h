#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MintingGradeProto.h"

namespace TableData {
// Lists the chances of the grades of a minted box.
struct MintingGradeTable : BaseTableList<MintingGradeTable, MintingGradeProto> {};
} // namespace TableData
