#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MintingSocketGradeProto.h"

namespace TableData {
// Lists the chances of the grades of a minted controller's sockets. Nothing reads this table yet.
struct MintingSocketGradeTable : BaseTableList<MintingSocketGradeTable, MintingSocketGradeProto> {};
} // namespace TableData
