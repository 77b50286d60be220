#pragma once
#include "core/ids.h"
#include "core/text/StringExts.h"

namespace TAV::Table::Protocol {
// What a country's players don't see on a kind of device.
struct InvisibleProto {
    int32_t invisibleIndex = 0;
    int32_t unused = 0;
    InvisibleDeviceType deviceType{}; // the game reads only the rows for Android
    std::string countryCode;          // "DEFAULT" for all others
    std::string lobbyMenuIndex;
    std::string inventoryTabIndex;
    std::string quickMenuIndex;
    std::string shopIndex;
    std::string topMenuCurrencyIndex;
    int32_t hideNFT = 0; // 1 = no wallet and no tokens

    int32_t index() const { return invisibleIndex; }

    // These are the indexes in the columns. Pieces that are no integers are skipped.
    std::vector<int32_t> LobbyMenuIndexList() const { return StringExts::SplitToIntList(lobbyMenuIndex, ","); }

    std::vector<int32_t> InventoryTabIndexList() const { return StringExts::SplitToIntList(inventoryTabIndex, ","); }

    std::vector<int32_t> QuickMenuIndexList() const { return StringExts::SplitToIntList(quickMenuIndex, ","); }

    std::vector<int32_t> ShopIndexList() const { return StringExts::SplitToIntList(shopIndex, ","); }

    std::vector<int32_t> TopMenuCurrencyIndexList() const
    {
        return StringExts::SplitToIntList(topMenuCurrencyIndex, ",");
    }

    bool HideNFT() const { return hideNFT == 1; }

    // Whether one of the hidden lobby menus or quick menus is a shortcut of this type.
    bool IsBlockShortcut(ShortCutType type) const;

    FIELDS(InvisibleProto, (2, invisibleIndex), (3, unused), (4, deviceType), (5, countryCode), (6, lobbyMenuIndex),
           (7, inventoryTabIndex), (8, quickMenuIndex), (9, shopIndex), (10, topMenuCurrencyIndex), (11, hideNFT))
};
} // namespace TAV::Table::Protocol
