#include "data/messages/ControllerMessages.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

TEST(Message, ReadsANestedReply)
{
    const Json json = ParseJson(R"({
        "resultCode": 0,
        "CompleteQuestList": [{"QuestIndex": 7}, {"QuestIndex": 9, "RepeatCount": 2}],
        "accountMoney": {"fm": 9007199254740993, "dia": 0.1000000000000000000001},
        "controllerInfo1": {"assetId": 5, "tokenId": null, "socketGrade02": 3},
        "controllerBox2": null,
        "unknown": {"nested": [1, 2]},
        "twin": 1
    })");
    ControllerItemMintingResponse reply;
    ASSERT_TRUE(ReadJson(reply, json));
    ASSERT_EQ(reply.CompleteQuestList.size(), 2u);
    EXPECT_EQ(reply.CompleteQuestList[1].RepeatCount, 2);
    ASSERT_TRUE(reply.AccountMoney);
    EXPECT_EQ(reply.AccountMoney->fm, 9007199254740993);
    EXPECT_EQ(reply.AccountMoney->dia, core::Decimal::Parse("0.1000000000000000000001"));
    ASSERT_TRUE(reply.controllerInfo1);
    EXPECT_EQ(reply.controllerInfo1->socketGrade02, 3);
    EXPECT_FALSE(reply.controllerInfo2);
    EXPECT_FALSE(reply.controllerBox2);
    EXPECT_EQ(reply.twin, 1);
}
