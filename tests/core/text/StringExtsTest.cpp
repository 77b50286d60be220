#include "core/text/StringExts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

TEST(StringExts, IgnoresLetterCase)
{
    EXPECT_TRUE(StringExts::EqualsIgnoreCase("Señor_1", "sEÑOR_1"));
    EXPECT_FALSE(StringExts::EqualsIgnoreCase("a", "ab"));
    EXPECT_FALSE(StringExts::EqualsIgnoreCase("ı", "I"));
    EXPECT_TRUE(StringExts::EqualsIgnoreCase(std::nullopt, std::nullopt));
    EXPECT_FALSE(StringExts::EqualsIgnoreCase(std::nullopt, ""));
    EXPECT_LT(StringExts::CompareToIgnoreCase("alpha", "BETA"), 0);
    EXPECT_GT(StringExts::CompareToIgnoreCase("Alphabet", "alpha"), 0);
    EXPECT_TRUE(StringExts::ContainsIgnoreCase("th-TH", "Th"));
    EXPECT_TRUE(StringExts::ContainsIgnoreCase("x", ""));
    EXPECT_FALSE(StringExts::ContainsIgnoreCase("ab", "abc"));
    EXPECT_EQ(StringExts::ToCanonicalizedPath("Table/Common/ConfigTable.BIN"), "table/common/configtable.bin");
}

TEST(StringExts, HashesTheSameEverywhere)
{
    EXPECT_EQ(StringExts::GetTableHashCode(""), 371857150);
    EXPECT_EQ(StringExts::GetTableHashCode("abc"), StringExts::GetTableHashCode("ABC"));
    EXPECT_NE(StringExts::GetTableHashCode("abc"), StringExts::GetTableHashCode("abd"));
    EXPECT_EQ(StringExts::GetTableHashCode("abc"), 1343675547);
    EXPECT_EQ(StringExts::GetTableHashCode("System.Name"), 428974738);
}

TEST(StringExts, SplitsNumbers)
{
    EXPECT_THAT(StringExts::SplitToIntList(" 1;2;x;3 ", ";"), testing::ElementsAre(1, 2, 3));
    EXPECT_THAT(StringExts::SplitToIntList("4::-5::", "::"), testing::ElementsAre(4, -5));
    EXPECT_THAT(StringExts::SplitToIntList("\u3000 1;2\u3000", ";"), testing::ElementsAre(1, 2));
    EXPECT_THAT(StringExts::SplitToIntList("", ";"), testing::IsEmpty());
}
