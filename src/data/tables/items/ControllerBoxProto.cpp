#include "data/tables/items/ControllerBoxProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string ControllerBoxProto::Name() const
{
    return FormatTag(boxGradeName);
}
} // namespace TAV::Table::Protocol
