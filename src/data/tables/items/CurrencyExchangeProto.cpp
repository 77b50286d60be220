#include "data/tables/items/CurrencyExchangeProto.h"

#include "core/text/StringFormatter.h"

namespace TAV::Table::Protocol {
std::string CurrencyExchangeProto::Name() const
{
    return StringFormatter::ByTag(exchangeName);
}
} // namespace TAV::Table::Protocol
