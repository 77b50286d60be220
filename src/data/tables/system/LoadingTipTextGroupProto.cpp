#include "data/tables/system/LoadingTipTextGroupProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
// --- Nothing calls these yet ---

std::string LoadingTipTextGroupProto::LoadingtipName() const
{
    return FormatTag(loadingtipNameTag);
}
} // namespace TAV::Table::Protocol
