#pragma once
#include "engine/base/Fields.h"

namespace TAV::Table::Protocol {
// An account level: the total experience at which it ends, and its gift. RankTable must have the same levels: the
// progress bars go by it. Nothing reads the other columns.
struct AccountLevelingProto {
    int32_t accountLevel = 0;
    int32_t exp = 0;           // needed within this level
    int32_t expAccumulate = 0; // total at which this level ends
    int32_t accountTeamCost = 0;
    int32_t accountFriendsList = 0; // most friends
    std::string levelUpMessageTag;
    int32_t onLevelupQuestIndex = 0;
    int32_t isIncActivePointOnLevelup = 0;
    int32_t accountFighterQuestDailyPlayLimit = 0;
    int32_t addGuildLevelExp = 0;
    int32_t bonusReward = 0; // a reward group
    int32_t bonusRewardDisplay = 0;

    int32_t index() const { return accountLevel; }

    // Nothing calls this yet.
    std::string LevelupMessage() const;

    FIELDS(AccountLevelingProto, (2, accountLevel), (3, exp), (4, expAccumulate), (5, accountTeamCost),
           (6, accountFriendsList), (7, levelUpMessageTag), (9, onLevelupQuestIndex), (10, isIncActivePointOnLevelup),
           (11, accountFighterQuestDailyPlayLimit), (12, addGuildLevelExp), (13, bonusReward), (14, bonusRewardDisplay))
};
} // namespace TAV::Table::Protocol
