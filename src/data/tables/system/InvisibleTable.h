#pragma once
#include "data/tables/BaseTable.h"
#include "data/tables/system/InvisibleProto.h"

namespace TableData {
// Tells what is hidden in the player's country. Nothing is hidden before the publisher's session exists, or from a
// player on the white list while that list is in use.
struct InvisibleTable : BaseTableList<InvisibleTable, InvisibleProto> {
    // Returns the row for all countries that have none of their own, or null.
    static const Row* GetDefault(InvisibleDeviceType deviceType);

    // Returns the row that applies to the country in which the player joined, or null.
    static const Row* FindByCurrentCountry();

    static bool IsInvisibleLobbyMenu(int32_t lobbyMenuIndex);
    static bool IsInvisibleQuickMenu(int32_t quickMenuIndex);
    static bool IsInvisibleCurrecy(int32_t topMenuCurrencyIndex);
    static bool IsInvisibleInventoryTab(int32_t inventoryTabIndex);
    static bool IsInvisibleShop(int32_t shopIndex);
    static bool IsInvisibleNFT();
    static bool IsBlockShortCut(ShortCutType type);
};
} // namespace TableData
