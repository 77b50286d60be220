#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerGradeProto.h"

namespace TableData {
// Lists the grades of controllers.
struct ControllerGradeTable : BaseTableList<ControllerGradeTable, ControllerGradeProto> {
    static const Row* GetControllerGrade(ControllerGradeType grade)
    {
        return Find([&](const Row& row) { return row.controllerGrade == grade; });
    }
};
} // namespace TableData
