#include "data/tables/items/ControllerLevelTable.h"

namespace TableData {
int32_t ControllerLevelTable::GetControllerMaxLevel(ControllerGradeType grade)
{
    const Row* row = FindLast([&](const Row& each) { return each.controllerGrade == grade; });
    return row ? row->level : 0;
}
} // namespace TableData
