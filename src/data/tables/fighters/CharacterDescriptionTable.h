#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterDescriptionProto.h"

namespace TableData {
// Lists the description tags of the fighters.
struct CharacterDescriptionTable : BaseTableList<CharacterDescriptionTable, CharacterDescriptionProto> {};
} // namespace TableData
