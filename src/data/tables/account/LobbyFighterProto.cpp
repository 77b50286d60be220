#include "data/tables/account/LobbyFighterProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string LobbyFighterProto::Name() const
{
    return TextWithSubstitute(lobbyFighterName, substituteString);
}

std::string LobbyFighterProto::Desc() const
{
    return TextWithSubstitute(lobbyFighterDesc, substituteString);
}
} // namespace TAV::Table::Protocol
