#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/CharacterLevelProto.h"

namespace TableData {
// Lists the levels of fighter cards for each grade. Nothing reads this table yet.
struct CharacterLevelTable : BaseTableList<CharacterLevelTable, CharacterLevelProto> {
    // Returns how many items the step up from a level takes, or INT32_MAX when there is no such step.
    static int32_t GetLevelUpItemInfo(int32_t gradeIndex, int32_t currentLevel);
};
} // namespace TableData
