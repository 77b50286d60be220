#include "data/tables/account/AccountTitleBGProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string AccountTitleBGProto::Name() const
{
    return TextWithSubstitute(accountTitleBGName, substituteString);
}

std::string AccountTitleBGProto::Desc() const
{
    return TextWithSubstitute(accountTitleBGDesc, substituteString);
}
} // namespace TAV::Table::Protocol
