#include "data/tables/account/LobbyBGMProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string LobbyBGMProto::Name() const
{
    return TextWithSubstitute(lobbyBGMName, substituteString);
}

std::string LobbyBGMProto::Desc() const
{
    return TextWithSubstitute(lobbyBGMDesc, substituteString);
}
} // namespace TAV::Table::Protocol
