#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/AccountIconFrameProto.h"

namespace TableData {
// Lists the frames for the player's profile.
struct AccountIconFrameTable : BaseTableList<AccountIconFrameTable, AccountIconFrameProto> {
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
