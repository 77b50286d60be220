#include "data/tables/events/PassBenefitProto.h"

#include "core/math/Percent.h"
#include "core/text/Format.h"
#include "data/tables/texts/StringTable.h"

namespace TAV::Table::Protocol {
std::string PassBenefitProto::BenefitName() const
{
    constexpr int32_t WholeNumberType = 5;
    const std::string& format = TableData::StringTable::ByTag(passBenefitNameString);
    if (passBenefitType == WholeNumberType)
        return core::FormatForPlayer(format, passBenefitValue);
    return core::FormatForPlayer(format, ToPercent(passBenefitValue));
}
} // namespace TAV::Table::Protocol
