#include "data/tables/account/AccountTitleProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string AccountTitleProto::Name() const
{
    return TextWithSubstitute(accountTitleName, substituteString);
}

std::string AccountTitleProto::Desc() const
{
    return TextWithSubstitute(accountTitleDesc, substituteString);
}
} // namespace TAV::Table::Protocol
