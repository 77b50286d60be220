#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// Music for the player's lobby.
struct LobbyBGMProto {
    int32_t lobbyBGMIndex = 0;
    int32_t unused = 0;
    int32_t isDefault = 0;
    std::string lobbyBGMName;
    std::string lobbyBGMThumbnail;
    std::string lobbyBGM;
    std::string lobbyBGMDesc;
    std::string substituteString;

    int32_t index() const { return lobbyBGMIndex; }

    std::string Name() const { return TextWithSubstitute(lobbyBGMName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(lobbyBGMDesc, substituteString); }

    FIELDS(LobbyBGMProto, (2, lobbyBGMIndex), (3, unused), (4, isDefault), (5, lobbyBGMName), (6, lobbyBGMThumbnail),
           (7, lobbyBGM), (8, lobbyBGMDesc), (9, substituteString))
};
} // namespace TAV::Table::Protocol
