#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/PostTypeProto.h"

namespace TableData {
// Lists the types of mail. Nothing reads this table yet.
struct PostTypeTable : BaseTableList<PostTypeTable, PostTypeProto> {};
} // namespace TableData
