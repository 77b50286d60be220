#pragma once
#include "core/ids.h"

namespace TAV::Table::Protocol {
// An achievement: what it asks for and what it gives.
struct AchievementProto {
    int32_t achievementIndex = 0;
    int32_t unused = 0;
    int32_t achievementGroupIndex = 0;
    int32_t order = 0;
    std::string achievementName;
    std::string achievementIcon;
    AchievementGrade achievementGrade{};
    AchievementOpenType openType{};
    int32_t openTypeIndex = 0;
    int32_t isSecret = 0;
    AchievementType achievementType{};
    int32_t achievementValue01 = 0;
    int32_t achievementValue02 = 0;
    int32_t achievementValue03 = 0;
    int32_t achievementValue04 = 0;
    int32_t needCount = 0;
    GoodsType clearRewardGoodsType{};
    int32_t clearRewardGoodsIndex = 0;
    int32_t clearRewardCount = 0;
    int32_t forceDisplayLobby = 0;
    int32_t checkTarget = 0;

    int32_t index() const { return achievementIndex; }

    FIELDS(AchievementProto, (2, achievementIndex), (3, unused), (4, achievementGroupIndex), (5, order),
           (6, achievementName), (7, achievementIcon), (8, achievementGrade), (9, openType), (10, openTypeIndex),
           (11, isSecret), (12, achievementType), (13, achievementValue01), (14, achievementValue02),
           (15, achievementValue03), (16, achievementValue04), (17, needCount), (18, clearRewardGoodsType),
           (19, clearRewardGoodsIndex), (20, clearRewardCount), (21, forceDisplayLobby), (22, checkTarget))
};
} // namespace TAV::Table::Protocol
