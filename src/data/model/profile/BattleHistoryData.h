#pragma once
#include "core/ids.h"
#include "core/time/DateTime.h"
#include "data/messages/HistoryMessages.h"

#include <string>
#include <vector>

namespace GameData {
// One side of a past battle.
struct BattleHistoryTeamInfo {
    using Slot = BattleHistoryWEBData::TeamInfo;

    void AddCharacterInfo(int32_t index, int32_t level);

    // These give null and 0 when there is no such slot.
    const Slot* GetCharacterInfo(int32_t slotIndex) const;
    int32_t GetCharacterIndex(int32_t slotIndex) const;

    // Nothing calls this yet.
    void AddSlotInfo(Slot slotInfo) { SlotList.push_back(std::move(slotInfo)); }

    // The side of a team battle has no account and no tier.
    std::string AccountID;
    std::string TeamName;
    AccountTierGrade TierGrade{};

    // In the order of play.
    std::vector<Slot> SlotList;
};

// A past battle, as the profile lists it.
struct BattleHistoryData {
    BattleHistoryData(const BattleHistoryWEBData::SingleBattleHistory& history, int32_t index);
    explicit BattleHistoryData(const BattleHistoryWEBData::TeamBattleHistory& history);

    int32_t ModeIndex = 0;
    BattleHistoryType HistoryType{};
    ::BattleResultType BattleResultType{};
    bool MyPositionLeft = false;
    int32_t Season = 0;
    BattleHistoryTeamInfo MyTeamInfo;
    BattleHistoryTeamInfo OtherTeamInfo;
    std::vector<BattleHistoryWEBData::RoundData> RoundData;
    DateTime CreateTime;

    // The name is as the server sent it. Check it before it becomes part of a path.
    std::string ReplayFileName;

    // The position of a single battle in its reply. Team battles have 0.
    int32_t HistoryIndex = 0;

    int32_t FmCount = 0;
};
} // namespace GameData
