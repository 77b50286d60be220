#include "data/tables/system/QuickMenuTable.h"

#include "lobby/frame/QuickMenuInfo.h"

namespace TableData {
std::vector<QuickMenuInfo> QuickMenuTable::CollectQuckMenuInfo()
{
    std::vector<QuickMenuInfo> buttons;
    for (const Row& row : Iter())
        if (row.unused != 1)
            buttons.push_back(row.ToQuickMenuInfo());
    return buttons;
}
} // namespace TableData
