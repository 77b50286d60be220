#include "data/tables/system/LobbyMenuProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string LobbyMenuProto::Name() const
{
    return StringFormatter::ByTag(lobbyMenuName);
}
} // namespace TAV::Table::Protocol
