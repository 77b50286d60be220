#pragma once
// What the shop and the phone need of the wallet and of the exchanges.
#include "servers/web/WebRule.h"

namespace servers {
// An account's wallet is linked from the start.
void SetWalletLinked(Call& call, bool isLinked);

// Does what the wallet's payment page does: takes the tokens of a registered exchange. Returns false when there is no
// such exchange, or the wallet can't pay for it.
bool PayForExchange(Call& call, const std::string& transactionId);

// When the weekly exchange for black dia opens and closes in the current week, which starts on Sunday. Red dia is sold
// between the exchanges.
struct ExchangeTimes {
    int64_t opening = 0;
    int64_t closing = 0;
};

// Refuses the call when the configuration has no such times.
ExchangeTimes TimesOfExchange(const Call& call);

// A transaction's id starts with that of its account.
inline std::string AccountOfTransaction(const std::string& transactionId)
{
    return transactionId.substr(0, transactionId.find('-'));
}
} // namespace servers
