#include "data/tables/account/AccountLevelingProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string AccountLevelingProto::LevelupMessage() const
{
    return StringFormatter::ByTag(levelUpMessageTag);
}
} // namespace TAV::Table::Protocol
