#pragma once
// Quests.
#include "data/messages/CommonRecords.h"
#include "data/messages/MessageBase.h"

namespace TAV::Vyr::Api::Protocol {
// How many quests of a type gave their reward.
struct QuestCountVO {
    int32_t QuestType = 0, RewardCount = 0;
    FIELDS(QuestCountVO, (1, QuestType), (2, RewardCount))
};

struct QuestListRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, QuestType = 0, EpicQuestIndex = 0, FestivalEventIndex = 0, ClearQuestFlag = 0;
    std::vector<std::string> ListQuestIndex;
    int32_t EpicMissionChapterIndex = 0;
    FIELDS_OF(QuestListRequest, WEBRequestBase, BattlePoint, QuestType, EpicQuestIndex, FestivalEventIndex,
              ClearQuestFlag, ListQuestIndex, EpicMissionChapterIndex)
};

struct QuestListResponse : WEBAPI::WEBResponseBase {
    std::vector<QuestCountVO> RewardQuestCountList;
    std::vector<Quest> QuestList;
    int32_t ClearQuestFlag = 0;
    int64_t EventEpicQuestEndTime = 0;
    FIELDS_OF(QuestListResponse, WEBResponseBase, RewardQuestCountList, QuestList, ClearQuestFlag,
              EventEpicQuestEndTime)
};

// Progress of a quest.
struct QuestVO {
    int32_t QuestIndex = 0, ProcessCountInc = 0;
    FIELDS(QuestVO, (1, QuestIndex), (2, ProcessCountInc))
};

struct QuestCompleteRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<QuestVO> QuestList;
    FIELDS_OF(QuestCompleteRequest, WEBRequestBase, BattlePoint, QuestList)
};

struct QuestRewardRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0, QuestIndex = 0, AccountExp = 0;
    FIELDS_OF(QuestRewardRequest, WEBRequestBase, BattlePoint, QuestIndex, AccountExp)
};

struct QuestRewardAllRequest : WEBAPI::WEBRequestBase {
    int32_t BattlePoint = 0;
    std::vector<int32_t> QuestIndexList;
    int32_t AccountExp = 0;
    FIELDS_OF(QuestRewardAllRequest, WEBRequestBase, BattlePoint, QuestIndexList, AccountExp)
};
} // namespace TAV::Vyr::Api::Protocol
