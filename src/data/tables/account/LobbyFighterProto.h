#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A fighter that can stand in the player's lobby.
struct LobbyFighterProto {
    int32_t lobbyFighterIndex = 0;
    int32_t unused = 0;
    int32_t isDefault = 0;
    std::string lobbyFighterName;
    std::string lobbyFighterThumbnail;
    std::string lobbyFighterSpine;
    int32_t usableBGGroup = 0;
    int32_t usableVoiceGroup = 0;
    std::string lobbyFighterDesc;
    std::string substituteString;

    int32_t index() const { return lobbyFighterIndex; }

    std::string Name() const { return TextWithSubstitute(lobbyFighterName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(lobbyFighterDesc, substituteString); }

    FIELDS(LobbyFighterProto, (2, lobbyFighterIndex), (3, unused), (4, isDefault), (5, lobbyFighterName),
           (6, lobbyFighterThumbnail), (7, lobbyFighterSpine), (8, usableBGGroup), (9, usableVoiceGroup),
           (10, lobbyFighterDesc), (11, substituteString))
};
} // namespace TAV::Table::Protocol
