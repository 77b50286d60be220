/*
 * Checks the form of random texts and numbers, with samples so large that a correct generator
 * practically can't fail.
 */
#include "core/io/SecureRandom.h"

#include <set>

#include <gtest/gtest.h>

TEST(SecureRandom, DrawsEveryValueInItsForm)
{
    // The argument counts bytes, and each takes two digits.
    EXPECT_EQ(SecureRandom::Hex(16).size(), 32);
    EXPECT_EQ(SecureRandom::Hex(16).find_first_not_of("0123456789abcdef"), std::string::npos);

    // The alphabet has 32 characters, so each is expected about 312 times and a missing one means
    // it can't be drawn.
    const std::string letters = SecureRandom::Text(10'000, "abcdefghijklmnopqrstuvwxyz012345");
    EXPECT_EQ(letters.size(), 10'000);
    EXPECT_EQ(std::set(letters.begin(), letters.end()).size(), 32);

    std::set<int64_t> ids;
    while (ids.size() < 1'000)
        ASSERT_TRUE(ids.insert(SecureRandom::Id()).second);
    // The set is sorted, so checking the first id covers the negative ones among them.
    EXPECT_GE(*ids.begin(), 0);
}
