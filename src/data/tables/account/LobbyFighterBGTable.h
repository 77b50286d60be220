#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/LobbyFighterBGProto.h"

namespace TableData {
// Lists the backgrounds of the lobby.
struct LobbyFighterBGTable : BaseTableList<LobbyFighterBGTable, LobbyFighterBGProto> {
    static const Row* GetDefaultData()
    {
        return Find([](const Row& row) { return row.isDefault == 1; });
    }
};
} // namespace TableData
