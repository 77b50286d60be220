#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/AccountIconProto.h"

namespace TableData {
// Lists the pictures for the player's profile.
struct AccountIconTable : BaseTableList<AccountIconTable, AccountIconProto> {
    static const Row* GetDefaultIcon()
    {
        return Find([](const Row& row) { return row.IsDefault(); });
    }

    static std::vector<const Row*> GetDefaultIconList()
    {
        return FindAll([](const Row& row) { return row.IsDefault(); });
    }
};
} // namespace TableData
