#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/events/GameEntryDisplayPopupProto.h"

namespace TableData {
// Lists the popups that open when the player enters the lobby.
struct GameEntryDisplayPopupTable : BaseTableList<GameEntryDisplayPopupTable, GameEntryDisplayPopupProto> {
    // Returns the popups in the order in which they open. Those that come once a day need `isFirstLogin`.
    static std::vector<const Row*> ListByOrder(bool isFirstLogin);
};
} // namespace TableData
