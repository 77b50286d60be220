#pragma once
// archieve/... and fighterMasteryEvent/...: achievements and the mastery event. Sent by AccountCalls.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

// archieve/reward
struct AchievementRewardRequest : WEBAPI::WEBRequestBase {
    int32_t AchievementIndex = 0;
    FIELDS_OF(AchievementRewardRequest, WEBRequestBase, AchievementIndex)
};

struct AchievementRewardResponse : WEBAPI::WEBResponseBase {
    AchievementInfo RewardAchievement;
    AchievementInfo NewAchievement;
    FIELDS_OF(AchievementRewardResponse, WEBResponseBase, RewardAchievement, NewAchievement)
};

// Progress that only the client saw.
struct AchievementUpdateInfo {
    int32_t AchievementIndex = 0, AchievementValue1 = 0, AchievementValue2 = 0, AchievementValue3 = 0,
            AchievementValue4 = 0;
    int32_t AchievementNeedValue = 0;
    FIELDS(AchievementUpdateInfo, AchievementIndex, AchievementValue1, AchievementValue2, AchievementValue3,
           AchievementValue4, AchievementNeedValue)
};

// archieve/checkAchievement
struct AchievementUpdateRequest : WEBAPI::WEBRequestBase {
    std::vector<AchievementUpdateInfo> CheckAchievement;
    FIELDS_OF(AchievementUpdateRequest, WEBRequestBase, CheckAchievement)
};

struct AchievementUpdateResponse : WEBAPI::WEBResponseBase {
    std::vector<AchievementInfo> Achievement;
    FIELDS_OF(AchievementUpdateResponse, WEBResponseBase, Achievement)
};

// The state of a mastery event.
struct EventMasteryAchievementInfo {
    int32_t EventFighterMasteryIndex = 0, Point = 0;
    std::string RewardIndexList;
    FIELDS(EventMasteryAchievementInfo, EventFighterMasteryIndex, Point, RewardIndexList)
};

// fighterMasteryEvent/info and fighterMasteryEvent/reward
struct EventMasteryAchievementInfoRequest : WEBAPI::WEBRequestBase {
    int32_t EventFighterMasteryIndex = 0;
    FIELDS_OF(EventMasteryAchievementInfoRequest, WEBRequestBase, EventFighterMasteryIndex)
};

struct EventMasteryAchievementRewardRequest : WEBAPI::WEBRequestBase {
    int32_t EventFighterMasteryIndex = 0, EventFighterMasteryPhaseIndex = 0;
    FIELDS_OF(EventMasteryAchievementRewardRequest, WEBRequestBase, EventFighterMasteryIndex,
              EventFighterMasteryPhaseIndex)
};

struct EventMasteryAchievementResponse : WEBAPI::WEBResponseBase {
    EventMasteryAchievementInfo Info;
    FIELDS_OF(EventMasteryAchievementResponse, WEBResponseBase, Info)
};
