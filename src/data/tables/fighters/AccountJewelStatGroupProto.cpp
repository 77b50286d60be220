#include "data/tables/fighters/AccountJewelStatGroupProto.h"

#include "core/text/StringEnum.h"
#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string AccountJewelStatGroupProto::Desc(float statValue) const
{
    return FormatTag(statNameString, StringEnum::GetStringValue(statType, true), statValue);
}
} // namespace TAV::Table::Protocol
