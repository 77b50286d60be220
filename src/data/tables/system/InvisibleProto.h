#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// What a country's players don't see on a kind of device.
struct InvisibleProto {
    int32_t invisibleIndex = 0;
    int32_t unused = 0;
    InvisibleDeviceType deviceType{};
    std::string countryCode; // "DEFAULT" for all others
    std::string lobbyMenuIndex;
    std::string inventoryTabIndex;
    std::string quickMenuIndex;
    std::string shopIndex;
    std::string topMenuCurrencyIndex;
    int32_t hideNFT = 0; // 1 = no wallet and no tokens

    int32_t index() const { return invisibleIndex; }

    FIELDS(InvisibleProto, (2, invisibleIndex), (3, unused), (4, deviceType), (5, countryCode), (6, lobbyMenuIndex),
           (7, inventoryTabIndex), (8, quickMenuIndex), (9, shopIndex), (10, topMenuCurrencyIndex), (11, hideNFT))
};
} // namespace TAV::Table::Protocol
