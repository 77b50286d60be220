/*
 * Checks that Performance numbers and lists its records and forgets them when the application
 * quits.
 */
#include "core/diagnostics/Performance.h"

#include <gtest/gtest.h>

using Misc::Debug::Performance;

TEST(Performance, ListsItsRecordsUntilTheEnd)
{
    // The records are static, so whatever an earlier test left behind has to go first.
    Performance::OnApplicationQuit();
    Performance::Regist("Patch", 7);
    Performance::Regist("Login", 9);
    // The number passed to Regist fills the upper 32 bits, and the lower ones tell the records
    // apart.
    EXPECT_EQ(Performance::Performances[1].UID, (int64_t{9} << 32) + 1);
    EXPECT_EQ(Performance::GetLogs(), "Patch\t\nLogin\t\n");
    Performance::OnApplicationQuit();
    EXPECT_EQ(Performance::GetLogs(), "");
}
