#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/LobbyBGMProto.h"

namespace TableData {
// Lists the music that a player can choose for the lobby.
struct LobbyBGMTable : BaseTableList<LobbyBGMTable, LobbyBGMProto> {
    static const Row* GetDefaultData()
    {
        return Find([](const Row& row) { return row.isDefault == 1; });
    }
};
} // namespace TableData
