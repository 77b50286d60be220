#include "data/messages/PostMessages.h"
#include "lobby/post/PostData.h"

#include <gtest/gtest.h>

TEST(PostData, StaysForGoodWithoutAnExpiryTime)
{
    EXPECT_FALSE(PostData(PostRead{}).IsExpirePost());
}

TEST(PostData, ShowsNoTextWhenItsRowsAreMissing)
{
    using enum PostData::PostType;
    for (const PostData::PostType type :
         {ShopPurchase, AttendanceReward, SeasonReward, CouponReward, AchievementReward, RemainExchange}) {
        PostRead post;
        post.postType = static_cast<int32_t>(type);
        post.postStringIndex2 = 7;
        EXPECT_EQ(PostData(post).Description, "") << post.postType;
    }
}
