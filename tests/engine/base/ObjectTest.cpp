#include "engine/base/Object.h"

#include <gtest/gtest.h>

TEST(Hash, NamesTextsByNumber)
{
    EXPECT_EQ(Hash(""), 0);
    EXPECT_EQ(Hash("a"), static_cast<int32_t>(0xE40C292Cu));
}
