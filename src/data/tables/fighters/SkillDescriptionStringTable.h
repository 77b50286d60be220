#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/SkillDescriptionStringProto.h"

namespace TableData {
// Lists the description tags of the moves. Nothing reads this table yet.
struct SkillDescriptionStringTable : BaseTableList<SkillDescriptionStringTable, SkillDescriptionStringProto> {};
} // namespace TableData
