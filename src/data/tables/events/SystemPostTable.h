#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/SystemPostProto.h"

namespace TableData {
// Lists the mails that the system sends.
struct SystemPostTable : BaseTableList<SystemPostTable, SystemPostProto> {
    static const Row* FindByPostType(int32_t postType)
    {
        return Find([&](const Row& row) { return row.postType == postType; });
    }
};
} // namespace TableData
