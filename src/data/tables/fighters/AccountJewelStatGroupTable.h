#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/fighters/AccountJewelStatGroupProto.h"

namespace TableData {
// Lists the kinds of account jewels.
struct AccountJewelStatGroupTable : BaseTableList<AccountJewelStatGroupTable, AccountJewelStatGroupProto> {
    static const Row* GetJewelStatGroupTable(AccountJewelStatType type)
    {
        return Find([&](const Row& row) { return row.statType == type; });
    }

    // Returns "-" for an unknown index.
    static std::string GetStatName(int32_t index);
};
} // namespace TableData
