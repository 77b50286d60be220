#include "economy/wallet/TokenRate.h"

#include "data/messages/WalletMessages.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/wallet/TokenFee.h"

#include <algorithm>

// Keeps every fee within what a Decimal holds.
static constexpr core::Decimal HighestTokenPrice = 1'000'000'000;

static TokenFee ConfiguredFee()
{
    using TableData::ConfigTable;
    return {.rate = ConfigTable::FM2ZRTFEERATIO(),
            .blackDiaPrice = ConfigTable::BlackDia2USD(),
            .least = ConfigTable::FM2ZRTMinFee()};
}

void TokenRate::Update(const VYRQuilvex::ExchangePriceResponse& reply)
{
    m_strFM2ZRTPrice = reply.price;
    const core::Decimal price = core::Decimal::Parse(reply.price).value_or(0);
    m_FM2ZRTPrice = std::clamp<core::Decimal>(price, 0, HighestTokenPrice).Floor(3);
    if (reply.exchangeRatio >= 1)
        m_exchangeRatio = reply.exchangeRatio;
}

core::Decimal TokenRate::FM2ZRTFee(int32_t zrt) const
{
    return ConfiguredFee().For(zrt, m_FM2ZRTPrice);
}

bool TokenRate::CanPayFee(int32_t zrt) const
{
    return FM2ZRTFee(zrt) <= CurrencyManager::Instance()->AllBlackDia;
}

bool TokenRate::IsAffordable(int32_t zrt) const
{
    return zrt <= MaxZRT() && FMOf(zrt) <= CurrencyManager::Instance()->FM && CanPayFee(zrt);
}

int32_t TokenRate::MostAffordable() const
{
    const CurrencyManager& money = *CurrencyManager::Instance();
    const int32_t minimum = TableData::ConfigTable::ZRTExchangeMin();
    const auto byFM = static_cast<int32_t>(std::clamp<int64_t>(money.FM / m_exchangeRatio, 0, MaxZRT()));
    if (byFM < minimum)
        return minimum;

    const TokenFee fee = ConfiguredFee();
    const core::Decimal dollarFee = fee.InDollars(m_FM2ZRTPrice);
    if (CanPayFee(byFM) || dollarFee <= 0 || fee.blackDiaPrice <= 0)
        return byFM;
    const core::Decimal byFee =
        std::max(money.AllBlackDia, FM2ZRTFee(minimum)).Floor(3) * fee.blackDiaPrice / dollarFee;
    return static_cast<int32_t>(std::clamp<core::Decimal>(byFee, minimum, byFM));
}
