#include "net/web/calls/WalletCalls.h"

#include "data/messages/WalletMessages.h"
#include "net/web/Post.h"

namespace {
void ParseTokenExchange(const VYRQuilvex::ExchangeResponse& reply)
{
    ReplyAppliers::TakeAccountMoney(reply.accountMoney);
}
} // namespace

WebCall WalletCalls::SendCheckWallet(Then<const VYRQuilvex::CheckWalletResponse&> then)
{
    return Post("quilvex/checkWallet", BareRequest{}, OnAnyReply<VYRQuilvex::CheckWalletResponse>(std::move(then)),
                {.useQuilvex = true});
}

WebCall WalletCalls::SendCheckTran()
{
    return Post("quilvex/checkTranV2", BareRequest{}, {}, {.showRetryPopup = false, .useQuilvex = true});
}

WebCall WalletCalls::SendExchangeZRT2FM(int32_t exchangeIndex, std::string transactionId,
                                        Then<const VYRQuilvex::ExchangeResponse&> then)
{
    const VYRQuilvex::ExchangeZRT2FMRequest request{.currencyExchangeIndex = exchangeIndex,
                                                    .transactionID = std::move(transactionId)};
    return Post("quilvex/exchangeZRTtoFMV2", request, ApplySilently(ParseTokenExchange, std::move(then)),
                {.useQuilvex = true});
}

WebCall WalletCalls::SendExchangeFM2ZRT(int32_t exchangeIndex, int32_t fm, int32_t ratio, std::string price,
                                        Then<const VYRQuilvex::ExchangeResponse&> then)
{
    const VYRQuilvex::ExchangeFM2ZRTRequest request{.currencyExchangeIndex = exchangeIndex,
                                                    .exchangeValue = fm,
                                                    .exchangeRatio = ratio,
                                                    .exchangePrice = std::move(price)};
    return Post("quilvex/exchangeFMtoZRT", request, ApplySilently(ParseTokenExchange, std::move(then)),
                {.useQuilvex = true});
}

WebCall WalletCalls::SendQuilvexBalance(Then<const VYRQuilvex::QuilvexBalanceResponse&> then)
{
    return Post("quilvex/balance", BareRequest{}, OnAnyReply<VYRQuilvex::QuilvexBalanceResponse>(std::move(then)),
                {.useQuilvex = true});
}

WebCall WalletCalls::SendExchangeRegistration(std::string major, std::string minor, int32_t transactionType,
                                              int32_t ratio, Then<const VYRQuilvex::ExchangeRegistrationResponse&> then)
{
    const VYRQuilvex::ExchangeRegistrationRequest request{.tokenMajor = std::move(major),
                                                          .tokenMinor = std::move(minor),
                                                          .exchangeRatio = ratio,
                                                          .transactionType = transactionType};
    return Post("quilvex/exchangeRegistrationV2", request, HandOver(std::move(then)), {.useQuilvex = true});
}

WebCall WalletCalls::SendFM2ZRTExchangePrice(Then<const VYRQuilvex::ExchangePriceResponse&> then)
{
    return Post("quilvex/exchangePrice", BareRequest{}, HandOver(std::move(then)), {.useQuilvex = true});
}

// --- Nothing calls these yet ---

WebCall WalletCalls::SendMarketPrice(Then<> then)
{
    return Post("quilvex/marketPrice", VYRQuilvex::MarketPriceRequest{.currencies = {"QVX", "USD"}},
                OnSuccess(std::move(then)), {.useQuilvex = true});
}
