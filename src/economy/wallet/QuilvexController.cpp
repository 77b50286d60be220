#include "economy/wallet/QuilvexController.h"

#include "core/diagnostics/NotBuilt.h"
#include "core/text/StringFormatter.h"

std::string QuilvexController::ZRTToString(const core::Decimal& amount)
{
    const core::Decimal floored = amount.Floor(3);
    const core::Decimal whole = floored.Truncate();
    if (floored == whole)
        return core::Format(StringFormatter::ByTag("System.CurrencyDisplay.Integer.Name"), whole);

    // The format takes the fraction with its point, but without the zero before it.
    const std::string digits = floored.ToString();
    const std::string fraction = digits.substr(digits.find('.'));
    return core::Format(StringFormatter::ByTag("System.CurrencyDisplay.DecimalPoint.Name"), whole, fraction);
}

std::string QuilvexController::ZRTToStringNoColor(const core::Decimal& amount)
{
    return amount.Floor(3).ToString();
}

void QuilvexController::SendCheckWalletWithoutCheck(std::function<void()>, std::function<void()> onFailed)
{
    onFailed();
    return NotBuilt("QuilvexController::SendCheckWalletWithoutCheck");
}

void QuilvexController::OpenApproveWebView()
{
    return NotBuilt("QuilvexController::OpenApproveWebView");
}

void QuilvexController::CheckTransaction()
{
    return NotBuilt("QuilvexController::CheckTransaction");
}
