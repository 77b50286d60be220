#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A menu button of the lobby.
struct LobbyMenuProto {
    int32_t lobbyMenuIndex = 0;
    int32_t unused = 0; // 1 = not shown
    int32_t order = 0;
    std::string lobbyMenuName;
    std::string lobbyMenuIcon;
    std::string moveTargetList;
    int32_t location = 0; // 1 = in the bottom row

    int32_t index() const { return lobbyMenuIndex; }

    bool Ununsed() const { return unused == 1; }

    std::string Name() const;

    FIELDS(LobbyMenuProto, (2, lobbyMenuIndex), (3, unused), (4, order), (5, lobbyMenuName), (6, lobbyMenuIcon),
           (7, moveTargetList), (8, location))
};
} // namespace TAV::Table::Protocol
