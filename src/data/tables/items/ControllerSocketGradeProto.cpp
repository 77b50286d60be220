#include "data/tables/items/ControllerSocketGradeProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string ControllerSocketGradeProto::Name() const
{
    return FormatTag(socketGradeName);
}
} // namespace TAV::Table::Protocol
