#include "data/tables/account/LobbyFighterBGProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string LobbyFighterBGProto::Name() const
{
    return TextWithSubstitute(lobbyFighterBGName, substituteString);
}

std::string LobbyFighterBGProto::Desc() const
{
    return TextWithSubstitute(lobbyFighterBGDesc, substituteString);
}
} // namespace TAV::Table::Protocol
