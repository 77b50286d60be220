#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/account/LobbyFighterVoiceProto.h"

namespace TableData {
// Lists the voices of the lobby's fighter.
struct LobbyFighterVoiceTable : BaseTableList<LobbyFighterVoiceTable, LobbyFighterVoiceProto> {
    static const Row* GetDefaultData()
    {
        return Find([](const Row& row) { return row.isDefault == 1; });
    }
};
} // namespace TableData
