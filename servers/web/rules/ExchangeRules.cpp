// The rules of the wallet, of the token exchange and of the weekly exchange for black dia.
#include "servers/web/rules/ExchangeRules.h"

#include "core/ids/goods.h"
#include "data/messages/ExchangeMessages.h"
#include "data/messages/WalletMessages.h"
#include "economy/wallet/TokenFee.h"
#include "servers/web/Calendar.h"
#include "servers/web/DailyCount.h"
#include "servers/web/Settings.h"
#include "servers/web/Trade.h"

#include <fmt/format.h>

namespace servers::exchange_rules {
using namespace VYRQuilvex;
using core::Decimal;

constexpr int64_t Minute = 60'000; // milliseconds

// --- Tokens ---

constexpr int32_t FmPerToken = 1000;
constexpr const char* TokenPrice = "0.05"; // US dollars, as much as one black dia
constexpr int32_t FewestTokens = 1;
constexpr int32_t ToFm = 2;

constexpr int32_t NoWallet = 1032;
constexpr int32_t RateChanged = 580007;
constexpr int32_t LimitReached = 580009;

// An exchange of tokens for FM that is registered, but not yet executed.
struct Transaction {
    std::string id;
    int32_t tokens = 0;
    bool isPaid = false;
    FIELDS(Transaction, id, tokens, isPaid)
};

struct Wallet {
    static constexpr const char* Feature = "wallet";

    bool isLinked = true;
    DailyCount purchases;
    std::vector<Transaction> transactions;
    FIELDS(Wallet, isLinked, purchases, transactions)
};

Wallet LinkedWallet(Call& call)
{
    auto wallet = call.account.Load<Wallet>(Wallet::Feature);
    if (!wallet.isLinked)
        throw Refusal{NoWallet};
    return wallet;
}

CheckWalletResponse CheckWallet(Call& call)
{
    LinkedWallet(call);
    return {.address = "wallet-" + call.account.accountId, .nickName = call.account.nickname};
}

ExchangePriceResponse Price(Call&)
{
    return {.exchangeRatio = FmPerToken, .price = TokenPrice, .resetTime = Minute};
}

QuilvexBalanceResponse Balance(Call& call)
{
    const Decimal whole = call.account.zrt.Truncate();
    const auto fraction = static_cast<int64_t>((call.account.zrt - whole) / Decimal::Scaled(1, 18));
    const BalanceInfos tokens{
        .tokenCode = "ZRT", .balanceMajor = whole.ToString(), .balanceMinor = fmt::format("{:018}", fraction)};
    return {.responseInfo = std::vector{tokens},
            .exchangeResetTime = (call.now / Day + 1) * Day,
            .exchangeBuyCount = LinkedWallet(call).purchases.At(call.now)};
}

ExchangeResponse Exchanged(const Call& call, int32_t tokens)
{
    return {.accountMoney = call.account.money,
            .changeMoney = ChangeMoney{tokens * FmPerToken, std::to_string(tokens), "0"}};
}

Decimal FeeFor(Call& call, int32_t tokens)
{
    const TokenFee fee{.rate = IntSetting(call.tables, ConfigType::FM2ZRTFEERATIO, 2000),
                       .blackDiaPrice = Decimal(FloatSetting(call.tables, ConfigType::BlackDiamondToUSD, 0.05f)),
                       .least = Decimal(FloatSetting(call.tables, ConfigType::FM2ZRTMinFee, 0.001f))};
    return fee.For(tokens, Decimal::Parse(TokenPrice).value());
}

ExchangeResponse BuyTokens(Call& call, const ExchangeFM2ZRTRequest& request)
{
    Wallet wallet = LinkedWallet(call);
    if (request.exchangeRatio != FmPerToken || request.exchangePrice != TokenPrice)
        throw Refusal{RateChanged};
    const int32_t tokens = request.exchangeValue / FmPerToken;
    if (tokens < FewestTokens || request.exchangeValue % FmPerToken != 0)
        throw Refusal{Refusal::BadRequest, "These FM buy no whole tokens."};
    if (++wallet.purchases.At(call.now) > IntSetting(call.tables, ConfigType::DailyExchangeMax))
        throw Refusal{LimitReached};
    Pay(call, CurrencyType::FM, request.exchangeValue);
    Pay(call, CurrencyType::BLACK_DIA, FeeFor(call, tokens));
    Give(call, CurrencyType::ZRT, tokens);
    call.account.Store(Wallet::Feature, wallet);
    return Exchanged(call, tokens);
}

ExchangeRegistrationResponse Register(Call& call, const ExchangeRegistrationRequest& request)
{
    Wallet wallet = LinkedWallet(call);
    if (request.exchangeRatio != FmPerToken)
        throw Refusal{RateChanged};
    const Decimal tokens = Decimal::Parse(request.tokenMajor).value_or(0);
    const bool isPlain = tokens.Truncate().ToString() == request.tokenMajor;
    if (!isPlain || request.transactionType != ToFm || tokens < FewestTokens || tokens > INT32_MAX / FmPerToken)
        throw Refusal{Refusal::BadRequest, "These tokens can't be exchanged."};
    if (tokens > call.account.zrt)
        throw Refusal{Refusal::TooPoor};

    const std::string id = fmt::format("{}-t{}", call.account.accountId, call.account.NewSerial());
    wallet.transactions.push_back({id, static_cast<int32_t>(tokens)});
    call.account.Store(Wallet::Feature, wallet);
    return {.transactionReceipt = ExchangeReceipt{id, 0, ToFm, "ZRT", request.tokenMajor, "0"}};
}

ExchangeResponse SellTokens(Call& call, const ExchangeZRT2FMRequest& request)
{
    Wallet wallet = LinkedWallet(call);
    const auto transaction = std::ranges::find(wallet.transactions, request.transactionID, &Transaction::id);
    if (transaction == wallet.transactions.end())
        throw Refusal{Refusal::BadRequest, "There is no such exchange."};

    // A client in another process has a payment page that can't reach this server.
    const int32_t tokens = transaction->tokens;
    if (!transaction->isPaid)
        Pay(call, CurrencyType::ZRT, tokens);
    Give(call, CurrencyType::FM, tokens * FmPerToken);
    wallet.transactions.erase(transaction);
    call.account.Store(Wallet::Feature, wallet);
    return Exchanged(call, tokens);
}

// Executes the exchanges that were paid for, and forgets the others.
BareReply SettleTransactions(Call& call)
{
    auto wallet = call.account.Load<Wallet>(Wallet::Feature);
    if (wallet.transactions.empty())
        return {};
    for (const Transaction& transaction : std::exchange(wallet.transactions, {}))
        if (transaction.isPaid)
            Give(call, CurrencyType::FM, transaction.tokens * FmPerToken);
    call.account.Store(Wallet::Feature, wallet);
    return {};
}

// --- Black dia ---

constexpr int32_t FmPerBlackDia = 1000;
constexpr int32_t TradableFm = 50'000;
constexpr int32_t DailyFm = 200'000;

constexpr int32_t NotOpen = 910102;
constexpr int32_t TooMuchFm = 910104;

struct Allowance {
    static constexpr const char* Feature = "blackDiaExchange";

    int32_t tradable = TradableFm;
    int64_t nextRefresh = 0;
    DailyCount exchanged;
    FIELDS(Allowance, tradable, nextRefresh, exchanged)
};

// Places a text such as "2,10:00" (Monday) in the current week, which starts on Sunday. The time of day may be missing.
int64_t TimeInWeek(const Call& call, const std::string& text)
{
    int32_t weekday = 0;
    int32_t hour = 0;
    int32_t minute = 0;
    if (std::sscanf(text.c_str(), "%d,%d:%d", &weekday, &hour, &minute) < 1)
        throw Refusal{NotOpen};
    constexpr int64_t FirstSunday = 3 * Day;
    const int64_t sunday = call.now - (call.now - FirstSunday) % Week;
    return sunday + (weekday - 1) * Day + (hour * 60 + minute) * Minute;
}

RedDiaStorage WindowOf(const Call& call)
{
    const ExchangeTimes times = TimesOfExchange(call);
    return {.startTime = times.opening, .sellTime = times.closing, .endTime = times.opening + Week};
}

Allowance OpenAllowance(Call& call)
{
    const RedDiaStorage window = WindowOf(call);
    const int64_t settling = IntSetting(call.tables, ConfigType::ExchangeClacMinute) * Minute;
    if (call.now < window.startTime + settling || call.now >= window.sellTime)
        throw Refusal{NotOpen};
    return call.account.Load<Allowance>(Allowance::Feature);
}

BlackDiaExchangeInfoResponse Info(Call& call)
{
    auto allowance = call.account.Load<Allowance>(Allowance::Feature);
    return {.serverUtcTime = call.now,
            .accountMoney = call.account.money,
            .exchangeAmount = allowance.exchanged.At(call.now),
            .exchangeLimit = DailyFm,
            .redDiaStorage = WindowOf(call),
            .exchangeRate = Decimal(1) / FmPerBlackDia,
            .executeRemain = allowance.tradable};
}

// Fills up the tradable amount, if the cool-down is over. The player may tap sooner, and then sees what is left.
BlackDiaExchangeRefreshResponse Refresh(Call& call)
{
    Allowance allowance = OpenAllowance(call);
    const int64_t coolTime = int64_t{IntSetting(call.tables, ConfigType::FMAbleCountRefreshCoolTime)} * 1000;

    // A later end comes from a refresh while the clock was ahead.
    const bool isTooEarly = call.now < allowance.nextRefresh && allowance.nextRefresh <= call.now + coolTime;
    if (!isTooEarly) {
        allowance.tradable = TradableFm;
        allowance.nextRefresh = call.now + coolTime;
        call.account.Store(Allowance::Feature, allowance);
    }
    return {.serverUtcTime = call.now,
            .accountMoney = call.account.money,
            .redDiaStorage = WindowOf(call),
            .executeRemain = allowance.tradable};
}

BlackDiaExchangeExecuteResponse Execute(Call& call, const BlackDiaExchangeExecuteRequest& request)
{
    Allowance allowance = OpenAllowance(call);
    int32_t& today = allowance.exchanged.At(call.now);
    if (request.useFm < 1 || request.useFm > std::min(allowance.tradable, DailyFm - today))
        throw Refusal{TooMuchFm};
    Pay(call, CurrencyType::FM, request.useFm);
    Give(call, CurrencyType::BLACK_DIA, Decimal(request.useFm) / FmPerBlackDia);
    allowance.tradable -= request.useFm;
    today += request.useFm;
    call.account.Store(Allowance::Feature, allowance);
    return {.serverUtcTime = call.now, .accountMoney = call.account.money};
}

const bool s_registered = AddWebRules({
    {"quilvex/checkWallet", CheckWallet},
    {"quilvex/exchangePrice", Price},
    {"quilvex/balance", Balance},
    {"quilvex/exchangeFMtoZRT", BuyTokens},
    {"quilvex/exchangeRegistrationV2", Register},
    {"quilvex/exchangeZRTtoFMV2", SellTokens},
    {"quilvex/checkTranV2", SettleTransactions},
    {"redDiaStorage/exchangeInfo", Info},
    {"redDiaStorage/exchangeRefresh", Refresh},
    {"redDiaStorage/exchangeExecute", Execute},
});
} // namespace servers::exchange_rules

void servers::SetWalletLinked(Call& call, bool isLinked)
{
    using exchange_rules::Wallet;
    auto wallet = call.account.Load<Wallet>(Wallet::Feature);
    wallet.isLinked = isLinked;
    call.account.Store(Wallet::Feature, wallet);
}

servers::ExchangeTimes servers::TimesOfExchange(const Call& call)
{
    const auto& times = SettingOf(call.tables, ConfigType::ExchangeOpenTime);
    return {exchange_rules::TimeInWeek(call, times.value1), exchange_rules::TimeInWeek(call, times.value2)};
}

bool servers::PayForExchange(Call& call, const std::string& transactionId)
{
    using exchange_rules::Wallet;
    auto wallet = call.account.Load<Wallet>(Wallet::Feature);
    const auto transaction = std::ranges::find(wallet.transactions, transactionId, &exchange_rules::Transaction::id);
    if (transaction == wallet.transactions.end() || transaction->isPaid || call.account.zrt < transaction->tokens)
        return false;
    Pay(call, CurrencyType::ZRT, transaction->tokens);
    transaction->isPaid = true;
    call.account.Store(Wallet::Feature, wallet);
    return true;
}
