#include "data/tables/account/AccountIconFrameProto.h"

#include "data/tables/RowTexts.h"

namespace TAV::Table::Protocol {
std::string AccountIconFrameProto::Name() const
{
    return TextWithSubstitute(accountIconFrameName, substituteString);
}

std::string AccountIconFrameProto::Desc() const
{
    return TextWithSubstitute(accountIconFrameDesc, substituteString);
}
} // namespace TAV::Table::Protocol
