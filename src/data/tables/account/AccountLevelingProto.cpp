#include "data/tables/account/AccountLevelingProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string AccountLevelingProto::LevelupMessage() const
{
    return StringFormatter::ByTag(levelUpMessageTag);
}
} // namespace TAV::Table::Protocol
