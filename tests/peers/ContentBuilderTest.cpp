#include "peers/ContentBuilder.h"

#include <gtest/gtest.h>

// A file whose bytes changed without a reason would be downloaded again at every start.
TEST(ContentBuilder, EqualContentGivesEqualBytes)
{
    const peers::BuiltContent first = peers::BuildContent({.encrypted = true, .version = 7});
    const peers::BuiltContent second = peers::BuildContent({.encrypted = true, .version = 7});
    EXPECT_TRUE(first.delivery == second.delivery);
    EXPECT_TRUE(first.application == second.application);
}
