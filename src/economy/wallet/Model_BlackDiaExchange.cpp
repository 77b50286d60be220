#include "economy/wallet/Model_BlackDiaExchange.h"

#include "core/time/DateTimeExts.h"
#include "data/messages/ExchangeMessages.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/currency/CurrencyManager.h"
#include "economy/shop/ShopManager.h"

// Keeps the yield of any selection within what a Decimal holds.
static constexpr core::Decimal HighestBlackDiaRatio = 1'000'000'000;

static TimeSpan AbleCountCoolDown()
{
    return TimeSpan::OfSeconds(TableData::ConfigTable::GetInt(TableData::ConfigType::FMAbleCountRefreshCoolTime));
}

void Model_BlackDiaExchange::InitBlackDiaExchange()
{
    *this = {};
    ableFMCoolTime = DateTimeExts::ServerTimeNow() - AbleCountCoolDown();
    DateTime calcTime;
    ShopManager::GetBlackDiaSchedule(openTime, calcTime, closeTime, nextOpenTime);
}

void Model_BlackDiaExchange::SetInfo(const BlackDiaExchangeInfoResponse& reply)
{
    const int32_t settlingMinutes = TableData::ConfigTable::GetInt(TableData::ConfigType::ExchangeClacMinute);
    dailyFMCount = reply.exchangeAmount;
    dailyFMMaxCount = reply.exchangeLimit;
    openTime = DateTimeExts::ToDateTime(reply.redDiaStorage->startTime);
    startTime = openTime + TimeSpan::OfMinutes(settlingMinutes);
    closeTime = DateTimeExts::ToDateTime(reply.redDiaStorage->sellTime);
    nextOpenTime = startTime + TimeSpan::OfDays(7);
    blackDiaRatio = std::clamp<core::Decimal>(reply.exchangeRate, 0, HighestBlackDiaRatio);
    ableFMCount = reply.executeRemain;
}

void Model_BlackDiaExchange::SetAbleFMCount(int32_t count)
{
    // A tap before the cool-down is over fills nothing up, and doesn't start it anew.
    const bool isTooEarly = count <= ableFMCount && !DateTimeExts::IsTimePassed(ableFMCoolTime);
    ableFMCount = count;
    if (!isTooEarly)
        ableFMCoolTime = DateTimeExts::ServerTimeNow() + AbleCountCoolDown();
}

bool Model_BlackDiaExchange::IsOpen() const
{
    return DateTimeExts::IsOpenTime(openTime) && DateTimeExts::IsOpenTime(startTime) &&
           !DateTimeExts::IsTimePassed(closeTime);
}

DateTime Model_BlackDiaExchange::NextStart() const
{
    return DateTimeExts::IsOpenTime(startTime) ? nextOpenTime : startTime;
}

int32_t Model_BlackDiaExchange::GetClampFMCount(int64_t count) const
{
    const int64_t leftToday = int64_t{dailyFMMaxCount} - dailyFMCount;
    const auto limited = std::min<int64_t>({count, ableFMCount, leftToday, CurrencyManager::Instance()->FM});
    return static_cast<int32_t>(std::max<int64_t>(limited, 0));
}

void Model_BlackDiaExchange::SetSelectFMCount(int64_t count)
{
    selectFMCount = GetClampFMCount(count);
    selectBlackDiaCount = GetCeilingBlackDia(blackDiaRatio * selectFMCount);
}
