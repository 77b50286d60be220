#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/SkillNameStringProto.h"

namespace TableData {
// Lists the name tags of the moves. Nothing reads this table yet.
struct SkillNameStringTable : BaseTableList<SkillNameStringTable, SkillNameStringProto> {};
} // namespace TableData
