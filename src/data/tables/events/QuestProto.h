#pragma once
#include "core/ids.h"
#include "core/text/StringFormatter.h"
#include "data/tables/Fwd.h"
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// A quest: when it opens, what completes it, and what it gives. Nothing reads these rows yet.
struct QuestProto {
    int32_t questIndex = 0;
    std::string questIndexString;
    int32_t questGroupDeg = 0;
    int32_t questGroupDegNum = 0;
    std::string questNameTag;
    std::string questDescriptionTag;
    std::string questMainIconPath;
    std::string questIconAtlas;
    int32_t questType = 0;
    int32_t questTypeValue = 0;
    int64_t questStartTime = 0;
    int64_t questEndTime = 0;
    int32_t precedeQuest = 0;
    int32_t nextQuest = 0;
    int32_t limitLevel = 0;
    int32_t limitTerms1 = 0;
    int32_t limitTerms1ValueIndex = 0;
    int32_t completeTermsType = 0;
    int32_t completeTermsTypeValue1 = 0;
    int32_t completeTermsTypeValue2 = 0;
    int32_t completeTermsTypeValue3 = 0;
    int32_t completeTermsTypeValue4 = 0;
    int32_t completeTermsCountType = 0;
    int32_t rewardExp = 0;
    int32_t questRewardGroup = 0;
    int32_t rewardDisplayIndex = 0;
    std::string questGroupNameTag;
    std::string questGroupDescriptionTag;
    int32_t noticeDialogIndex = 0;
    std::string moveTargetList;
    int32_t rewardDisplayGroup = 0;
    int32_t addGuildRankingPoint = 0;
    int32_t needGuildLV = 0;
    int32_t addGuildLevelExp = 0;
    int32_t getContributeValue = 0;
    int32_t completeTermsTypeValue5 = 0;
    int32_t completeTermsTypeValue6 = 0;
    int32_t getGuildManageMoney = 0;
    int32_t repeatCycle = 0;
    int32_t repeatCount = 0;
    int32_t epicOpenTermStageIndex = 0;
    int32_t epicEpisodeIndex = 0;
    int32_t epicChapterIndex = 0;
    int32_t questCountType = 0;
    int32_t completeTermsTypeValue7 = 0;
    int32_t completeTermsTypeValue8 = 0;
    int32_t completeTermsTypeValue9 = 0;
    int32_t randomMissionTerms = 0;
    int32_t randomMissionStringType = 0;
    int32_t questActivationPeriod = 0;
    int32_t questInactivationPeriod = 0;
    int32_t questDisableCheck = 0;
    int32_t questResetType = 0;
    int32_t questResetValue = 0;
    int32_t missionFighterButtonDisplay = 0;
    std::string passEXP; // "pass;points,pass;points"
    int32_t pointIndex = 0;
    int32_t pointValue = 0;

    int32_t index() const { return questIndex; }

    // Nothing calls these yet.

    const std::string& szQuestIconPath() const { return questMainIconPath; }

    int32_t eQuestType() const { return questType; }

    int32_t nPrecedeQuest() const { return precedeQuest; }

    CompleteTermsType eCompleteTermsType() const { return static_cast<CompleteTermsType>(completeTermsType); }

    int32_t nRewardExp() const { return rewardExp; }

    int32_t GetPoint() const { return pointIndex; }

    int32_t GetPointValue() const { return pointValue; }

    bool DisableCheck() const { return questDisableCheck != 0; }

    bool UseTime() const { return questStartTime != 0 || questEndTime != 0; }

    bool UseEpicQuestMissionRandomName() const { return false; }

    // A quest names its reward by `questRewardGroup` only.
    const RewardGroupProto* GetReward() const { return nullptr; }

    // Formats a tag with the goal and the completion values of this quest.
    std::string GetQuestString(std::string_view tag) const;

    // The name and the description, with the goal filled in. The missions of an event board are headed by their kind.
    std::string Name() const;
    std::string Name2() const;

    std::string description() const { return FormatTag(questDescriptionTag); }

    std::string GroupName() const { return FormatTag(questGroupNameTag); }

    std::string GroupDescription() const { return FormatTag(questGroupDescriptionTag); }

    // The pairs of pass and points in `passEXP`.
    std::vector<std::pair<int32_t, int32_t>> PassPoint() const;

    FIELDS(QuestProto, (2, questIndex), (3, questIndexString), (4, questGroupDeg), (5, questGroupDegNum),
           (6, questNameTag), (7, questDescriptionTag), (8, questMainIconPath), (9, questIconAtlas), (10, questType),
           (11, questTypeValue), (12, questStartTime), (13, questEndTime), (14, precedeQuest), (15, nextQuest),
           (16, limitLevel), (17, limitTerms1), (19, limitTerms1ValueIndex), (20, completeTermsType),
           (21, completeTermsTypeValue1), (23, completeTermsTypeValue2), (24, completeTermsTypeValue3),
           (25, completeTermsTypeValue4), (26, completeTermsCountType), (27, rewardExp), (29, questRewardGroup),
           (31, rewardDisplayIndex), (32, questGroupNameTag), (33, questGroupDescriptionTag), (34, noticeDialogIndex),
           (35, moveTargetList), (36, rewardDisplayGroup), (39, addGuildRankingPoint), (40, needGuildLV),
           (41, addGuildLevelExp), (42, getContributeValue), (43, completeTermsTypeValue5),
           (44, completeTermsTypeValue6), (45, getGuildManageMoney), (46, repeatCycle), (47, repeatCount),
           (49, epicOpenTermStageIndex), (50, epicEpisodeIndex), (51, epicChapterIndex), (52, questCountType),
           (53, completeTermsTypeValue7), (54, completeTermsTypeValue8), (55, completeTermsTypeValue9),
           (56, randomMissionTerms), (57, randomMissionStringType), (58, questActivationPeriod),
           (59, questInactivationPeriod), (60, questDisableCheck), (61, questResetType), (62, questResetValue),
           (63, missionFighterButtonDisplay), (64, passEXP), (65, pointIndex), (66, pointValue))
};
} // namespace TAV::Table::Protocol
