#include "engine/base/Assert.h"

#include <thread>

#include <gtest/gtest.h>

// Other builds check no assertions.
#ifdef ASSERTIONS
TEST(AssertDeathTest, ABrokenRuleEndsTheProgramWithItsMessageAndPlace)
{
    ASSERT(IsMainThread(), "the tests run on the main thread");
    EXPECT_DEATH(std::thread([] { ASSERT(IsMainThread(), "only the main thread may do this"); }).join(),
                 "AssertTest.cpp:[0-9]+: only the main thread may do this, in ");
}
#endif
