#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterDescriptionProto.h"

namespace TableData {
// Lists the description tags of the fighters. Nothing reads this table yet.
struct CharacterDescriptionTable : BaseTableList<CharacterDescriptionTable, CharacterDescriptionProto> {};
} // namespace TableData
