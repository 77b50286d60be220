#include "data/tables/system/InvisibleProto.h"

#include "core/ids/shortcuts.h"
#include "data/model/rewards/ShortCutData.h"
#include "data/tables/system/LobbyMenuTable.h"
#include "data/tables/system/QuickMenuTable.h"

namespace TAV::Table::Protocol {
template <class MenuTable>
static bool HidesShortCut(const std::vector<int32_t>& hiddenMenus, ShortCutType type)
{
    return std::ranges::any_of(hiddenMenus, [&](int32_t index) {
        const auto* menu = MenuTable::Find(index);
        return menu && menu->unused != 1 && GameData::ShortCutData(menu->moveTargetList).Type() == type;
    });
}

bool InvisibleProto::IsBlockShortcut(ShortCutType type) const
{
    if (type == ShortCutType::None)
        return false;
    return HidesShortCut<TableData::LobbyMenuTable>(LobbyMenuIndexList(), type) ||
           HidesShortCut<TableData::QuickMenuTable>(QuickMenuIndexList(), type);
}
} // namespace TAV::Table::Protocol
