#include "data/tables/system/LoadingTipTextGroupProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string LoadingTipTextGroupProto::LoadingtipName() const
{
    return FormatTag(loadingtipNameTag);
}
} // namespace TAV::Table::Protocol
