#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/LobbyFighterProto.h"

namespace TableData {
// Lists the fighters that can stand in the lobby.
struct LobbyFighterTable : BaseTableList<LobbyFighterTable, LobbyFighterProto> {
    static const Row* GetDefaultData()
    {
        return Find([](const Row& row) { return row.isDefault == 1; });
    }
};
} // namespace TableData
