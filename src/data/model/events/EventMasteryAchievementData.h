#pragma once
#include "data/tables/Fwd.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace GameData {
class Goods;
}

// One step of the reward ladder of a fighter-mastery event. It is in progress from PrevLevel up to CompleteLevel.
class EventMasteryAchievementPhaseData {
public:
    // The first phase has the previous level -1. A first phase without a row is complete and has no reward.
    EventMasteryAchievementPhaseData(const EventFighterMasteryPhaseProto* tableData, int32_t prevLevel);

    // Gives 0 without a row.
    int32_t Index() const;

    void UpdateData(int32_t level, bool received);

    bool IsLock() const { return CurrentLevel < PrevLevel; }

    bool IsComplete() const { return IsLadderStart() || CurrentLevel >= CompleteLevel; }

    bool HasGetReward() const { return !IsLadderStart() && IsComplete() && !GetRewardState; }

    bool IsProgressPhase() const { return !IsLock() && !IsComplete(); }

    // How far the player has come within this phase, from 0 to 1.
    float ProgressNormalizeValue() const;

    void SetCallback(std::function<void(int32_t phaseIndex)> callback) { GetRewardCallback = std::move(callback); }

    const EventFighterMasteryPhaseProto* TableData = nullptr;
    std::shared_ptr<GameData::Goods> RewardData;
    int32_t CompleteLevel = 0;
    int32_t PrevLevel = 0;
    bool IsFirstData = false;
    int32_t CurrentLevel = 0;

    // The reward has been received.
    bool GetRewardState = false;

    std::function<void(int32_t phaseIndex)> GetRewardCallback;

private:
    bool IsLadderStart() const { return IsFirstData && !TableData; }
};

// A time-limited event that rewards the mastery levels gained while it lasts.
class EventMasteryAchievementData {
public:
    EventMasteryAchievementData(const EventFighterMasteryProto* tableData, int32_t phaseGroup);

    // Without a row the numbers are 0, the texts are empty and the event has ended.
    int32_t Index() const;
    int32_t HelpIndex() const;
    std::string Name() const;
    std::string Desc() const;
    const std::string& TexturePath() const;
    bool EventEnd() const;

    // Applies the server's record. `rewardIndexList` names the phases already claimed, with commas between.
    void UpdateData(int32_t currentLevel, std::string_view rewardIndexList);

    // Returns null when the ladder has no such phase.
    std::shared_ptr<EventMasteryAchievementPhaseData> GetPhaseData(int32_t phaseIndex) const;

    bool HasGetReward() const;

    // Returns the position of the first phase that can be claimed or is in progress, or -1.
    float GetRewardPosition() const;

    // Nothing calls this yet.
    bool IsOpen() const;

    const EventFighterMasteryProto* TableData = nullptr;

    // In table order, which must be that of the levels.
    std::vector<std::shared_ptr<EventMasteryAchievementPhaseData>> PhaseDataList;

    int32_t CurrentLevel = 0;

private:
    const EventFighterMasteryProto& Row() const;
};
