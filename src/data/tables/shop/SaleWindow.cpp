#include "data/tables/shop/SaleWindow.h"

#include "core/time/DateTimeExts.h"

namespace TAV::Table::Protocol {
bool IsInSaleWindow(int64_t openTime, int64_t closeTime)
{
    const bool hasOpened = openTime == 0 || DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(openTime));
    const bool hasClosed = closeTime != 0 && DateTimeExts::IsTimePassed(DateTimeExts::ToDateTime(closeTime));
    return hasOpened && !hasClosed;
}
} // namespace TAV::Table::Protocol
