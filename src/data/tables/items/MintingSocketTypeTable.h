#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MintingSocketTypeProto.h"

namespace TableData {
// Lists the chances of the types of a minted controller's sockets. Nothing reads this table yet.
struct MintingSocketTypeTable : BaseTableList<MintingSocketTypeTable, MintingSocketTypeProto> {};
} // namespace TableData
