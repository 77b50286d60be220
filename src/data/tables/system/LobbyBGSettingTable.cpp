#include "data/tables/system/LobbyBGSettingTable.h"

namespace TableData {
// --- Nothing calls these yet ---

const LobbyBGSettingProto* LobbyBGSettingTable::GetBgSettingTable()
{
    const std::span<const Row> rows = Iter();
    return rows.empty() ? nullptr : &*std::ranges::max_element(rows, {}, &Row::bGSortOrder);
}
} // namespace TableData
