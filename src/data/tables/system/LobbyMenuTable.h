#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/LobbyMenuProto.h"

namespace TableData {
// Lists the menu buttons of the lobby.
struct LobbyMenuTable : BaseTableList<LobbyMenuTable, LobbyMenuProto> {
    // Returns all buttons, unused ones too, in the order in which they are shown.
    static std::vector<const Row*> AllMenu();

    static bool SortByOrder(const Row* a, const Row* b)
    {
        return std::pair(a->order, a->index()) < std::pair(b->order, b->index());
    }
};
} // namespace TableData
