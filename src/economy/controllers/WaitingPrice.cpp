#include "economy/controllers/WaitingPrice.h"

#include "core/math/Decimal.h"
#include "economy/controllers/Equipment.h"

WaitingPrice WaitingPrice::PerMinute(int32_t currency, float price, TimeSpan left)
{
    return {currency, price, (std::max(left, TimeSpan{}).TotalSeconds() + 59) / 60};
}

double WaitingPrice::Amount() const
{
    return static_cast<double>(core::Decimal(each) * times);
}

void WaitingPrice::Show(UIUnit_Currency_canvas& unit) const
{
    Equipment::ShowDecimalPrice(unit, currency, each, times);
}
