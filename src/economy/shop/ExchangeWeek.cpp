// When the weekly exchange of black dia and the sale of red dia are open.
#include "core/text/StringExts.h"
#include "core/time/DateTimeExts.h"
#include "data/tables/system/ConfigTable.h"
#include "economy/shop/ShopManager.h"

#include <charconv>

namespace exchange_week {
constexpr TimeSpan Week = TimeSpan::OfDays(7);

// Reads the number before the separator, and leaves what follows it. What is no number counts as 0.
int32_t TakeNumber(std::string_view& text, char separator)
{
    const size_t end = std::min(text.find(separator), text.size());
    const size_t begin = std::min(text.find_first_not_of(' '), end);
    int32_t number = 0;
    std::from_chars(text.data() + begin, text.data() + end, number);
    text.remove_prefix(std::min(end + 1, text.size()));
    return number;
}

DateTime Opening()
{
    return ShopManager::GetWeekdayTime(TableData::ConfigTable::GetValue(TableData::ConfigType::ExchangeOpenTime));
}

DateTime Closing()
{
    return ShopManager::GetWeekdayTime(TableData::ConfigTable::GetValue2(TableData::ConfigType::ExchangeOpenTime));
}
} // namespace exchange_week

DateTime ShopManager::GetWeekdayTime(std::string_view text)
{
    if (text.empty())
        return DateTimeExts::kZeroTime;
    const int32_t weekday = exchange_week::TakeNumber(text, ',');
    const int32_t hour = exchange_week::TakeNumber(text, ':');
    const int32_t minute = exchange_week::TakeNumber(text, ':');
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || weekday < 0 || weekday > 366)
        return DateTimeExts::kZeroTime;

    const DateTime now = DateTimeExts::ServerTimeNow();
    const DateTime midnight = now - TimeSpan{now.ticks % TimeSpan::OfDays(1).ticks};
    return midnight + TimeSpan::OfDays(weekday - now.DayOfWeek() - 1) + TimeSpan::OfMinutes(hour * 60 + minute);
}

ShopManager::ScheduleStatus ShopManager::GetBlackDiaSchedule(DateTime& openTime, DateTime& calcTime,
                                                             DateTime& closeTime, DateTime& nextOpenTime)
{
    openTime = exchange_week::Opening();
    closeTime = exchange_week::Closing();
    calcTime =
        openTime + TimeSpan::OfMinutes(TableData::ConfigTable::GetInt(TableData::ConfigType::ExchangeClacMinute));
    nextOpenTime = calcTime + exchange_week::Week;
    if (DateTimeExts::IsInServerTime(calcTime, closeTime))
        return ScheduleStatus::Opened;
    return DateTimeExts::IsInServerTime(openTime, calcTime) ? ScheduleStatus::Calc : ScheduleStatus::Closed;
}

// Red dia is sold while the exchange of black dia is closed.
ShopManager::ScheduleStatus ShopManager::GetRedDiaSchedule(DateTime& openTime, DateTime& closeTime,
                                                           DateTime& nextOpenTime)
{
    using exchange_week::Week;
    openTime = exchange_week::Closing();
    closeTime = exchange_week::Opening();
    nextOpenTime = DateTimeExts::IsTimePassed(openTime) ? openTime + Week : openTime;
    if (DateTimeExts::IsInServerTime(openTime - Week, closeTime))
        return ScheduleStatus::Opened;
    if (!DateTimeExts::IsInServerTime(openTime, closeTime + Week))
        return ScheduleStatus::Closed;
    closeTime = closeTime + Week;
    return ScheduleStatus::Opened;
}
