
/*
 * Creates records and jobs through the static functions of Performance and compares their ids and
 * their tab-separated text. The records are shared static state, which OnApplicationQuit empties.
 */
#include "unused/core/Performance.h"

#include <gtest/gtest.h>

using Misc::Debug::Performance;

TEST(Performance, NumbersItsRecordsUntilTheEnd)
{
    Performance::Create("Patch", 7);
    // The second argument fills the upper 32 bits and the record's number, counted from 0, the
    // lower ones. After the quit the count starts at 0 again.
    EXPECT_EQ(Performance::Create("Login", 9)->UID(), (int64_t{9} << 32) + 1);
    EXPECT_EQ(&Performance::GetPerformace("Patch", nullptr), &Performance::GetPerformance(1));
    EXPECT_EQ(Performance::GetLogs(), "Patch\t\nLogin\t\nEmpty\t\n");
    Performance::OnApplicationQuit();
    EXPECT_EQ(Performance::GetLogs(), "");
    EXPECT_EQ(Performance::Create("Again", 7)->UID(), int64_t{7} << 32);
}

TEST(Performance, DumpsItsJobs)
{
    auto sum = std::make_unique<Performance::JobWithValue>("sum");
    sum->AddValue(2);
    sum->AddValue(3);
    auto flag = std::make_unique<Performance::JobWithBoolean>("flag");
    flag->AddValue(true);
    flag->AddValue(false);
    auto& jobs = Performance::Create("A", 1)->m_jobList;
    jobs.push_back(std::move(sum));
    jobs.push_back(std::move(flag));
    jobs.push_back(std::make_unique<Performance::JobWithTime>("time"));
    // The sum is 2 + 3, a false after a true leaves the flag True, and a time without an end is
    // Unfinished.
    EXPECT_EQ(Performance::GetLogs(), "A\tsum\t5\tflag\tTrue\ttime\tUnfinished\t\n");
    EXPECT_EQ(Performance::GetLogWithoutJobName(), "A\t5\tTrue\tUnfinished\t\n");
}
