#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/shop/GachaNormalGroupProto.h"

namespace TableData {
// Lists the draw buttons of the gachas.
struct GachaNormalGroupTable : BaseTableList<GachaNormalGroupTable, GachaNormalGroupProto> {
    static std::vector<const Row*> GetNormalGroupTable(int32_t group)
    {
        return FindAll([&](const Row& row) { return row.gachaNormalGroup == group; });
    }
};
} // namespace TableData
