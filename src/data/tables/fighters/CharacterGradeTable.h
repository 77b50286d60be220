#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterGradeProto.h"

namespace TableData {
// Lists the grades of fighter cards.
struct CharacterGradeTable : BaseTableList<CharacterGradeTable, CharacterGradeProto> {};
} // namespace TableData
