#include "data/tables/account/LobbyFighterVoiceProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string LobbyFighterVoiceProto::Name() const
{
    return TextWithSubstitute(lobbyFighterVoiceName, substituteString);
}

std::string LobbyFighterVoiceProto::Desc() const
{
    return TextWithSubstitute(lobbyFighterVoiceDesc, substituteString);
}
} // namespace TAV::Table::Protocol
