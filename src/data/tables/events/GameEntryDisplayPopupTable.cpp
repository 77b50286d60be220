#include "data/tables/events/GameEntryDisplayPopupTable.h"

namespace TableData {
std::vector<const GameEntryDisplayPopupProto*> GameEntryDisplayPopupTable::ListByOrder(bool isFirstLogin)
{
    auto popups = FindAll([&](const Row& row) { return (isFirstLogin && row.PopupDisplay()) || !row.IsOncePopup(); });
    std::ranges::stable_sort(popups, {}, &Row::popupSorting);
    return popups;
}
} // namespace TableData
