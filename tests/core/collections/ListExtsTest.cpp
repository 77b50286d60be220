/*
 * Checks the list helpers at their borders: a binary search that tells where a missing key
 * belongs, and access that answers with a default value where a list has no element.
 */
#include "core/collections/ListExts.h"

#include <gtest/gtest.h>

TEST(ListExts, FindsPlacesByKey)
{
    const std::vector<int32_t> list{10, 20, 30}, empty;
    const auto compare = [](int32_t key, int32_t element) { return key - element; };

    struct Case {
        int32_t key, place;
    };

    // A missing key gives the complement of the place where it would be inserted: 25 belongs at
    // place 2, so the result is ~2 = -3. That keeps "missing, belongs at 0", which is -1, apart
    // from "found at 0".
    for (const Case& c : {Case{20, 1}, {5, -1}, {25, -3}, {35, -4}})
        EXPECT_EQ(ListExts::BinarySearchWithKey(list, c.key, compare), c.place);
    EXPECT_EQ(ListExts::BinarySearchWithKey(empty, 5, compare), -1);
    // Searches one element from place 1 on, which is just the 20. The 30 lies outside, so the
    // answer is ~2, counted from the start of the list.
    EXPECT_EQ(ListExts::BinarySearchWithKey(list, 1, 1, 30, compare), -3);
}

TEST(ListExts, AnswersWhatIsMissing)
{
    const std::vector<int32_t> list{10, 20, 30}, empty;
    EXPECT_EQ(ListExts::Get(list, 2), 30);
    EXPECT_EQ(ListExts::Get(list, 3), 0);
    EXPECT_EQ(ListExts::Get(list, -1), 0);
    EXPECT_EQ(ListExts::Last(list), 30);
    EXPECT_EQ(ListExts::Last(empty), 0);
    const std::vector<int32_t>* missing = nullptr;
    EXPECT_TRUE(ListExts::Empty(missing));
}
