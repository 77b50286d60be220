#pragma once
#include "data/tables/RowTexts.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A voice for the fighter in the player's lobby.
struct LobbyFighterVoiceProto {
    int32_t lobbyFighterVoiceIndex = 0;
    int32_t unused = 0;
    int32_t isDefault = 0;
    int32_t lobbyFighterVoiceGroup = 0;
    std::string lobbyFighterVoiceName;
    std::string lobbyFighterVoiceThumbnail;
    std::string lobbyFighterVoice;
    std::string lobbyFighterVoiceDesc;
    std::string substituteString;

    int32_t index() const { return lobbyFighterVoiceIndex; }

    std::string Name() const { return TextWithSubstitute(lobbyFighterVoiceName, substituteString); }

    std::string Desc() const { return TextWithSubstitute(lobbyFighterVoiceDesc, substituteString); }

    FIELDS(LobbyFighterVoiceProto, (2, lobbyFighterVoiceIndex), (3, unused), (4, isDefault),
           (5, lobbyFighterVoiceGroup), (6, lobbyFighterVoiceName), (7, lobbyFighterVoiceThumbnail),
           (8, lobbyFighterVoice), (9, lobbyFighterVoiceDesc), (10, substituteString))
};
} // namespace TAV::Table::Protocol
