#include "data/tables/fighters/CharacterLevelTable.h"

namespace TableData {
// --- Nothing calls these yet ---

int32_t CharacterLevelTable::GetLevelUpItemInfo(int32_t gradeIndex, int32_t currentLevel)
{
    const Row* step =
        Find([&](const Row& row) { return row.characterGradeIndex == gradeIndex && row.level == currentLevel; });
    return step ? step->levelUpItemCount : INT32_MAX;
}
} // namespace TableData
