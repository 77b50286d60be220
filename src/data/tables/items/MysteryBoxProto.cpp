#include "data/tables/items/MysteryBoxProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string MysteryBoxProto::Name() const
{
    return FormatTag(boxGradeName);
}
} // namespace TAV::Table::Protocol
