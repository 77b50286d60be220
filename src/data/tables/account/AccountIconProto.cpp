#include "data/tables/account/AccountIconProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string AccountIconProto::Name() const
{
    return TextWithSubstitute(accountIconName, substituteString);
}

std::string AccountIconProto::Desc() const
{
    return TextWithSubstitute(accountIconDesc, substituteString);
}
} // namespace TAV::Table::Protocol
