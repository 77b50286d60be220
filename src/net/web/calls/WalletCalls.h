#pragma once
#include "data/messages/MessageFwd.h"
#include "net/web/WebCall.h"

namespace VYRQuilvex {
struct CheckWalletResponse;
struct ExchangePriceResponse;
struct ExchangeRegistrationResponse;
struct ExchangeResponse;
struct QuilvexBalanceResponse;
} // namespace VYRQuilvex

// The calls of the wallet platform, which go to its own server. Their callers apply the replies.
class WalletCalls {
public:
    // Is silent: the code 1032 means that no wallet is linked.
    WebCall SendCheckWallet(Then<const VYRQuilvex::CheckWalletResponse&> then);

    // Has the server settle pending token transactions. A failure goes unnoticed.
    WebCall SendCheckTran();

    // Both exchanges are silent. On success the account's money is up to date.
    WebCall SendExchangeZRT2FM(int32_t exchangeIndex, std::string transactionId,
                               Then<const VYRQuilvex::ExchangeResponse&> then);

    WebCall SendExchangeFM2ZRT(int32_t exchangeIndex, int32_t fm, int32_t ratio, std::string price,
                               Then<const VYRQuilvex::ExchangeResponse&> then);

    // Is silent.
    WebCall SendQuilvexBalance(Then<const VYRQuilvex::QuilvexBalanceResponse&> then);

    // Announces an exchange of ZRT to FM, before the payment page opens.
    WebCall SendExchangeRegistration(std::string major, std::string minor, int32_t transactionType, int32_t ratio,
                                     Then<const VYRQuilvex::ExchangeRegistrationResponse&> then);

    WebCall SendFM2ZRTExchangePrice(Then<const VYRQuilvex::ExchangePriceResponse&> then);

    // Nothing calls this yet.
    WebCall SendMarketPrice(Then<> then);
};
