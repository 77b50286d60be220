#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/items/ControllerSocketGradeProto.h"

namespace TableData {
// Lists the grades of sockets.
struct ControllerSocketGradeTable : BaseTableList<ControllerSocketGradeTable, ControllerSocketGradeProto> {
    static const Row* GetSocketGrae(int32_t grade)
    {
        return Find([&](const Row& row) { return row.socketGrade == grade; });
    }
};
} // namespace TableData
