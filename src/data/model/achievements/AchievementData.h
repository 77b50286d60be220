#pragma once
#include "data/model/achievements/AchievementNode.h"
#include "data/tables/Fwd.h"

#include <memory>

struct AchievementInfo;

namespace GameData {
class Goods;
}

// One goal that the server counts towards, with the player's progress.
class AchievementData : public AchievementNode {
public:
    // Without a row the index is -1, the texts are empty and the numbers are 0.
    AchievementData(const AchievementProto* tableData, AchievementGroupData* groupData);

    int32_t Index() const;
    AchievementOpenType OpenType() const;
    AchievementGrade Grade() const;
    AchievementCategory Category() const;
    int32_t Order() const;
    const std::string& Icon() const;
    std::string Name() const;
    int32_t MaxCount() const override;

    // A secret achievement hides its description until it is complete.
    bool IsSecret() const;

    // Tells whether the client counts the progress after battles and reports it.
    bool IsClientCheck() const;

    bool DisplayLobby() const;

    // An achievement is open only while its group is.
    bool IsOpen() const;

    AchievementState State() const override;

    // Tells whether another achievement must be completed first.
    bool HasLinkData() const;

    // Applies the server's record, updates the group and tells the screens.
    void UpdateData(const AchievementInfo& info);

    void SetRewardData();
    void SetDescString();

    // Registers this achievement with the one that opens it. Call it once, when the manager holds all categories.
    void SetUnlockDataList();

    // Nothing calls this yet.
    AchievementType Type() const;

    const AchievementProto* TableData = nullptr;
    AchievementGroupData* GroupData = nullptr;

    // Null when the goods table doesn't know the reward's type.
    std::shared_ptr<GameData::Goods> RewardData;

    std::string Desc;
    int32_t ProgressCount = 0;

    // The achievement is complete, and its reward is still to be claimed.
    bool HasGetReward = false;

    bool IsEventData = false;

private:
    int32_t ReachedCount() const override { return ProgressCount; }

    void ForgetUnlockEffect() const override;
    const AchievementProto& Row() const;
    std::shared_ptr<AchievementData> Prerequisite() const;
};

// An achievement in a cell of the scrolling list.
struct AchievementUIData {
    // Tells whether to draw the arrow from the prerequisite.
    bool ShowArraw() const { return Data->HasLinkData(); }

    std::shared_ptr<AchievementData> Data;
};

// Progress that the client found after a battle, and has to report.
struct AchievementUpdateData {
    std::shared_ptr<AchievementData> Data;
    int32_t UpdateCount = 0;
};

// How many achievements of one grade are complete.
struct AchievementTrophyData {
    void SetData(int32_t count) { Count = count; }

    AchievementGrade Grade{};
    int32_t Count = 0;
};
