#pragma once
// pass/...: the battle passes. Sent by AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// The state of a battle pass.
struct PassInfo {
    int32_t passMainIndex = 0, weeklyAcquireExp = 0;
    std::string rewardPassList;
    int64_t startTime = 0, endTime = 0; // ms since 1970
    FIELDS(PassInfo, passMainIndex, weeklyAcquireExp, rewardPassList, startTime, endTime)
};

// pass/passList
struct PassListResponse : WEBAPI::WEBResponseBase {
    std::vector<PassInfo> passInfoList;
    std::vector<api::Item> itemList;
    FIELDS_OF(PassListResponse, WEBResponseBase, passInfoList, itemList)
};

// pass/passReward
struct PassRewardRequest : WEBAPI::WEBRequestBase {
    int32_t passMainIndex = 0, passRewardIndex = 0;
    FIELDS_OF(PassRewardRequest, WEBRequestBase, passMainIndex, passRewardIndex)
};

struct PassRewardResponse : WEBAPI::WEBResponseBase {
    std::optional<PassInfo> passInfo;
    std::optional<api::RewardContents> rewardPost;
    FIELDS_OF(PassRewardResponse, WEBResponseBase, passInfo, rewardPost)
};
