#include "economy/wallet/QuilvexController.h"

#include "app/ui/UIManager.h"
#include "core/diagnostics/NotBuilt.h"
#include "core/text/StringFormatter.h"
#include "net/NetworkManager.h"
#include "net/web/NetworkManagerWEB.h"
#include "net/web/WebResults.h"
#include "net/web/messages/WalletMessages.h"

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

void QuilvexController::SendCheckWallet(std::function<void()> onSuccess, std::function<void()> onFailed)
{
    const auto answered = [=](const VYRQuilvex::CheckWalletResponse& reply) {
        const bool isLinked = WebResults::HandleResponse(reply.ResultCode, "");
        Instance()->ConnectedWallet = isLinked;
        if (const auto& next = isLinked ? onSuccess : onFailed)
            next();
    };
    NetworkManager::WEB()->SendCheckWallet({UIManager::Instance, answered});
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
