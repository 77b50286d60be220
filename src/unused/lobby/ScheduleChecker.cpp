/*
 * Decides from a schedule's time rule and the server's clock whether the schedule is open,
 * announced, in its reward period or due to rotate. OffOnSched is looked at first in the main
 * test, and only a rule that is neither off nor always on goes through its dates, weekdays and
 * hours. ServerExtensions puts the same questions to a whole schedule and reaches its rule through
 * RuleOf, which copes with a missing one. Only RotateSubGroupIndex changes the rule it is given.
 */
#include "unused/lobby/ScheduleChecker.h"

#include "core/time/DateTimeExts.h"
#include "unused/data/CommonRecords.h"

#include <algorithm>

namespace schedule_times {
// Keeps sums of the server's numbers from overflowing. The limit is the last second of the year 9999.
constexpr int64_t Limited(int64_t seconds)
{
    constexpr int64_t Limit = 253'402'300'799;
    return std::clamp(seconds, -Limit, Limit);
}
} // namespace schedule_times

int64_t ServerUtil::dtServerTimeSeconds()
{
    return DateTimeExts::ServerTimeToLocalSeconds(DateTimeExts::ServerTimeNow());
}

int32_t ScheduleChecker::nowWeekday()
{
    return DateTimeExts::ServerTimeNow().DayOfWeek();
}

int32_t ScheduleChecker::nowHour()
{
    return DateTimeExts::ServerTimeNow().Hour();
}

int32_t ScheduleChecker::nowMinute()
{
    return DateTimeExts::ServerTimeNow().Minute();
}

// With end 1000 and 60 seconds of grace, 1059 is still open and 1060 is closed.
bool ScheduleChecker::IsOpen(int64_t startTs, int64_t endTs, int64_t offsetSec, bool openFlag)
{
    const int64_t now = NowTimeSecs();
    // Takes the grace from the clock instead of adding it to the end, because an end near the
    // largest int64_t would overflow.
    return openFlag && startTs <= now && now - schedule_times::Limited(offsetSec) < endTs;
}

// An always-on rule ignores its dates, weekdays and hours. For a timed one all three must agree,
// and the grace extends only the dates: a closed weekday or hour stays closed during it.
bool ScheduleChecker::doIsOpen(const api::OperateScheduleData& rule, int32_t offsetSec)
{
    if (rule.OffOnSched == OpsDefines::DISALBE_FALG)
        return false;
    if (rule.OffOnSched == OpsDefines::ALWAYS_FALG)
        return true;
    return IsOpen(rule.StartTs, rule.EndTs, offsetSec, true) && CheckOpenWeekely(rule.Weekly) &&
           CheckOpenHourly(rule.Hourly);
}

bool ScheduleChecker::CheckOpenWeekely(std::span<const int32_t> weekly)
{
    const int32_t day = nowWeekday();
    // The size is compared before the entry is read, so a short mask is never indexed past its
    // end. The mask {0, 1} opens Monday only.
    return weekly.empty() || (day < std::ssize(weekly) && weekly[day] != WeekOff);
}

bool ScheduleChecker::CheckOpenHourly(std::span<const int32_t> hourly)
{
    if (hourly.empty())
        return true;
    const int64_t minute = CalcHourMin(nowHour(), nowMinute());
    // Takes four numbers at a time and ignores an incomplete rest, so a list of one to three
    // numbers is closed all day. The window {9, 0, 18, 0} covers the minutes 541 to 1080, that is
    // 9:01 to 18:00. One whose start is later than its end matches no minute.
    for (; hourly.size() >= 4; hourly = hourly.subspan(4))
        if (CalcHourMin(hourly[0], hourly[1]) < minute && minute <= CalcHourMin(hourly[2], hourly[3]))
            return true;
    return false;
}

// With start 1000 and estimatedTime 300, this holds from 700 to 999. An estimatedTime of 0 makes
// it false throughout.
bool ScheduleChecker::IsEstimatedTime(const api::OperateScheduleData& rule)
{
    const int64_t now = NowTimeSecs();
    return now < rule.StartTs && rule.StartTs <= now + schedule_times::Limited(rule.estimatedTime);
}

// Looks only at the end, which is inclusive here: end 1000 and Offset 60 hold up to and including
// 1060. The start and OffOnSched play no part.
bool ScheduleChecker::InRewardPeriod(const api::OperateScheduleData& rule)
{
    return NowTimeSecs() - rule.Offset <= rule.EndTs;
}

int32_t ScheduleChecker::RotateSubGroupIndex(int32_t currentIndex, api::OperateScheduleData& rule)
{
    if (rule.OffOnSched != OpsDefines::TIME_SCHEDULE_FALG || rule.Hourly.empty() || rule.SubGroup.empty())
        return -1;
    const int64_t start = schedule_times::Limited(rule.StartTs);
    // A rotation uses the first number of Hourly as the length of a turn in days, not as an hour.
    // With Hourly {2} and SubGroup {11, 12, 13}, five days after the start make two full turns and
    // give 13, and seven days make three and give 11.
    const int64_t period = rule.Hourly.front() * OpsDefines::DAY_DATE_SEC;
    // A length of 0 or less stays on the first entry, which also avoids a division by zero. The
    // absolute value keeps the index from going negative.
    const int64_t turns = period > 0 ? std::abs(NowTimeSecs() - start) / period : 0;
    const int32_t entry = rule.SubGroup[turns % std::ssize(rule.SubGroup)];

    // The end moves by a day for each turn, however long the period is.
    if (entry != currentIndex)
        rule.EndTs = start + turns * OpsDefines::DAY_DATE_SEC;
    return entry;
}

const api::OperateScheduleData& ServerExtensions::RuleOf(const api::OperateSchedule& schedule)
{
    // One shared rule that lives as long as the program, so a reference to it can be returned.
    static const api::OperateScheduleData switchedOff;
    return schedule.Detail ? *schedule.Detail : switchedOff;
}

int64_t ServerExtensions::ToMilliseconds(int64_t seconds)
{
    return schedule_times::Limited(seconds) * 1000;
}

DateTime ServerExtensions::GetStartDateTime(const api::OperateSchedule& schedule)
{
    return DateTimeExts::ToDateTime(ToMilliseconds(RuleOf(schedule).StartTs));
}

DateTime ServerExtensions::GetEndDateTime(const api::OperateSchedule& schedule)
{
    return DateTimeExts::ToDateTime(ToMilliseconds(RuleOf(schedule).EndTs));
}

TimeSpan ServerExtensions::GetStartTimeSpan(const api::OperateSchedule& schedule)
{
    return DateTimeExts::GetRemainTime(GetStartDateTime(schedule));
}

TimeSpan ServerExtensions::GetEndTimeSpan(const api::OperateSchedule& schedule)
{
    return DateTimeExts::GetRemainTime(GetEndDateTime(schedule));
}

TimeSpan ServerExtensions::GetEndTimeSpanWithOffset(const api::OperateSchedule& schedule)
{
    return DateTimeExts::GetRemainTime(GetEndDateTime(schedule) + TimeSpan::OfSeconds(RuleOf(schedule).Offset));
}

// The second case goes by the dates alone and doesn't ask about closed weekdays or hours.
bool ServerExtensions::IsOpenAlways(const api::OperateSchedule& schedule)
{
    constexpr int32_t DaysOfAYear = 365;
    if (RuleOf(schedule).OffOnSched == OpsDefines::ALWAYS_FALG)
        return true;
    return IsUsingTimeSchedule(schedule) && DateTimeExts::IsOpenTime(GetStartDateTime(schedule)) &&
           GetEndTimeSpan(schedule).Days() > DaysOfAYear;
}

bool ServerExtensions::IsLooping(const api::OperateSchedule& schedule)
{
    // Searches the text for a piece, so any Custom that contains "loop" counts, in lower case
    // only.
    return schedule.Custom.find("loop") != std::string::npos;
}

bool ServerExtensions::IsSubGroup(const api::OperateSchedule& schedule)
{
    return schedule.Custom.find("subgroup") != std::string::npos;
}

bool ServerExtensions::IsUsingTimeSchedule(const api::OperateSchedule& schedule)
{
    return RuleOf(schedule).OffOnSched == OpsDefines::TIME_SCHEDULE_FALG;
}

// Says nothing about the end: a schedule that is over still counts as started.
bool ServerExtensions::IsStarted(const api::OperateSchedule& schedule)
{
    const api::OperateScheduleData& rule = RuleOf(schedule);
    if (rule.OffOnSched == OpsDefines::DISALBE_FALG)
        return false;
    return rule.OffOnSched == OpsDefines::ALWAYS_FALG || rule.StartTs < ScheduleChecker::NowTimeSecs();
}
