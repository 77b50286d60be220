#include "data/tables/items/JewelProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string JewelProto::Name() const
{
    return FormatTag(jewelTypeName);
}

ControllerItemStatType JewelProto::StatType() const
{
    return static_cast<ControllerItemStatType>(jewelTypeStatIndex - 1);
}
} // namespace TAV::Table::Protocol
