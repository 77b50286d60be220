#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/MysteryBoxProto.h"

namespace TableData {
// Lists the boxes that take time to open.
struct MysteryBoxTable : BaseTableList<MysteryBoxTable, MysteryBoxProto> {};
} // namespace TableData
