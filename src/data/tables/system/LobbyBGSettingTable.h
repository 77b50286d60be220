#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/LobbyBGSettingProto.h"

namespace TableData {
// Lists the pictures of the lobby. Nothing reads this table yet.
struct LobbyBGSettingTable : BaseTableList<LobbyBGSettingTable, LobbyBGSettingProto> {
    // Returns the first row with the highest sort order, or null while the table is empty.
    static const Row* GetBgSettingTable();
};
} // namespace TableData
