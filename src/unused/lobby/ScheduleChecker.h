#pragma once
#include "core/time/DateTime.h"
#include "data/messages/CommonRecords.h"
#include "unused/data/CommonRecords.h"

#include <span>

// The values of a schedule's OffOnSched, and the length of a day.
struct OpsDefines {
    static constexpr int32_t DISALBE_FALG = 0;
    static constexpr int32_t ALWAYS_FALG = 1;
    static constexpr int32_t TIME_SCHEDULE_FALG = 2;
    static constexpr int64_t DAY_DATE_SEC = 86400;
};

// Gives the server's clock as a Unix timestamp, in whole seconds.
struct ServerUtil {
    static int64_t dtServerTimeSeconds();

    static int64_t dtServerTimeMilliSeconds() { return dtServerTimeSeconds() * 1000; }
};

// Tests the time rule of a schedule against the server's clock. A start is inclusive, and an end exclusive.
struct ScheduleChecker {
    // The entry of a weekday mask that closes its day.
    static constexpr int32_t WeekOff = 0;

    static int64_t NowTimeSecs() { return ServerUtil::dtServerTimeSeconds(); }

    // These read the server's local clock. Sunday is day 0.
    static int32_t nowWeekday();
    static int32_t nowHour();
    static int32_t nowMinute();

    static constexpr int64_t CalcHourMin(int64_t hour, int64_t minute) { return hour * 60 + minute; }

    static bool IsOpen(const api::OperateScheduleData& rule) { return doIsOpen(rule, 0); }

    // Grants the rule's seconds of grace after its end.
    static bool IsOpenWithOffset(const api::OperateScheduleData& rule) { return doIsOpen(rule, rule.Offset); }

    static bool IsOpen(int64_t startTs, int64_t endTs, int64_t offsetSec, bool openFlag);

    // The mask starts with Sunday. An empty one admits every day, and a short one closes the days that it lacks.
    static bool CheckOpenWeekely(std::span<const int32_t> weekly);

    // Each window has four numbers: hour and minute of its start, which is exclusive, and of its end, which is
    // inclusive. An empty list admits every minute.
    static bool CheckOpenHourly(std::span<const int32_t> hourly);

    // Tells whether the schedule is announced, but hasn't started.
    static bool IsEstimatedTime(const api::OperateScheduleData& rule);

    static bool InRewardPeriod(const api::OperateScheduleData& rule);

    // Returns the entry of SubGroup whose turn it is, or -1 when the rule is no rotation. An entry other than
    // `currentIndex` also moves the rule's end.
    static int32_t RotateSubGroupIndex(int32_t currentIndex, api::OperateScheduleData& rule);

private:
    static bool doIsOpen(const api::OperateScheduleData& rule, int32_t offsetSec);
};

// Answers questions about one schedule. Times are the server's local ones.
struct ServerExtensions {
    // A schedule that came without a time rule has one that is switched off.
    static const api::OperateScheduleData& RuleOf(const api::OperateSchedule& schedule);

    static DateTime GetStartDateTime(const api::OperateSchedule& schedule);
    static DateTime GetEndDateTime(const api::OperateSchedule& schedule);

    // These count from now.
    static TimeSpan GetStartTimeSpan(const api::OperateSchedule& schedule);
    static TimeSpan GetEndTimeSpan(const api::OperateSchedule& schedule);
    static TimeSpan GetEndTimeSpanWithOffset(const api::OperateSchedule& schedule);

    // Also holds for a timed schedule that has started and has more than a year to run.
    static bool IsOpenAlways(const api::OperateSchedule& schedule);

    static bool IsLooping(const api::OperateSchedule& schedule);
    static bool IsSubGroup(const api::OperateSchedule& schedule);
    static bool IsUsingTimeSchedule(const api::OperateSchedule& schedule);

    static bool HasEndTIme(const api::OperateSchedule* schedule) { return schedule && IsUsingTimeSchedule(*schedule); }

    static bool IsStarted(const api::OperateSchedule& schedule);

    // Converts a schedule's timestamp, which is first limited to what a calendar can hold.
    static int64_t ToMilliseconds(int64_t seconds);
};
