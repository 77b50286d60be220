#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerLevelProto.h"

namespace TableData {
// Lists the levels of every grade of controllers.
struct ControllerLevelTable : BaseTableList<ControllerLevelTable, ControllerLevelProto> {
    static const Row* GetControllerLevel(ControllerGradeType grade, int32_t level)
    {
        return Find([&](const Row& row) { return row.controllerGrade == grade && row.level == level; });
    }

    // Returns the level of the grade's last row, or 0 when the grade has no rows.
    static int32_t GetControllerMaxLevel(ControllerGradeType grade);
};
} // namespace TableData
