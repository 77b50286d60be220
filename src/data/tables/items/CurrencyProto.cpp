#include "data/tables/items/CurrencyProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string CurrencyProto::Name() const
{
    return StringFormatter::ByTag(currencyName);
}

std::string CurrencyProto::Desc() const
{
    return StringFormatter::ByTag(currencyDesc);
}
} // namespace TAV::Table::Protocol
