#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A background for the player's lobby.
struct LobbyFighterBGProto {
    int32_t lobbyFighterBGIndex = 0;
    int32_t unused = 0;
    int32_t isDefault = 0;
    int32_t lobbyFighterBGGroup = 0;
    std::string lobbyFighterBGName;
    std::string lobbyFighterBGThumbnail;
    std::string lobbyFighterBGImage;
    std::string lobbyFighterBGDesc;
    std::string substituteString;

    int32_t index() const { return lobbyFighterBGIndex; }

    std::string Name() const { return TextWithSubstitute(lobbyFighterBGName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(lobbyFighterBGDesc, substituteString); }

    FIELDS(LobbyFighterBGProto, (2, lobbyFighterBGIndex), (3, unused), (4, isDefault), (5, lobbyFighterBGGroup),
           (6, lobbyFighterBGName), (7, lobbyFighterBGThumbnail), (8, lobbyFighterBGImage), (9, lobbyFighterBGDesc),
           (10, substituteString))
};
} // namespace TAV::Table::Protocol
