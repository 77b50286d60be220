#include "economy/wallet/TokenRate.h"

#include "data/messages/WalletMessages.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"

#include <algorithm>

// Keeps every fee within what a Decimal holds.
static constexpr core::Decimal HighestTokenPrice = 1'000'000'000;

// The fee for one token, in US dollars.
static core::Decimal DollarFeeAt(const core::Decimal& price)
{
    return core::Decimal::Scaled(TableData::ConfigTable::FM2ZRTFEERATIO(), 4) * price;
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
    const core::Decimal blackDiaPrice = TableData::ConfigTable::BlackDia2USD();
    const core::Decimal fee = blackDiaPrice > 0 ? DollarFeeAt(m_FM2ZRTPrice) * zrt / blackDiaPrice : core::Decimal();
    return std::max(fee, TableData::ConfigTable::FM2ZRTMinFee()).Floor(3);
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

    const core::Decimal dollarFee = DollarFeeAt(m_FM2ZRTPrice);
    const core::Decimal blackDiaPrice = TableData::ConfigTable::BlackDia2USD();
    if (CanPayFee(byFM) || dollarFee <= 0 || blackDiaPrice <= 0)
        return byFM;
    const core::Decimal byFee = std::max(money.AllBlackDia, FM2ZRTFee(minimum)).Floor(3) * blackDiaPrice / dollarFee;
    return static_cast<int32_t>(std::clamp<core::Decimal>(byFee, minimum, byFM));
}
