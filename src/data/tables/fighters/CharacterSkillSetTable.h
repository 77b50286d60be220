#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterSkillSetProto.h"

namespace TableData {
// Tells which skill stands in each of a fighter's slots.
struct CharacterSkillSetTable : BaseTableList<CharacterSkillSetTable, CharacterSkillSetProto> {};
} // namespace TableData
