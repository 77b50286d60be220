#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/LoadingTipTextGroupProto.h"

namespace TableData {
// Lists the texts that a loading tip shows one after another. Nothing reads this table yet.
struct LoadingTipTextGroupTable : BaseTableList<LoadingTipTextGroupTable, LoadingTipTextGroupProto> {
    static std::vector<const Row*> FindByGroupList(int32_t group)
    {
        return FindAll([&](const Row& row) { return row.loadingtipTextGroup == group; });
    }
};
} // namespace TableData
