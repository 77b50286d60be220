#pragma once
#include "data/model/achievements/AchievementData.h"

// A group of achievements, shown as one card of a category's tab.
class AchievementGroupData : public AchievementNode {
public:
    // The number of achievements in a line of the list.
    static constexpr int32_t splitCount = 2;

    // Builds the group's achievements. Without a row the group is empty and its index is -1.
    explicit AchievementGroupData(const AchievementGroupProto* tableData);

    int32_t Index() const;
    const std::string& Icon() const;
    std::string Name() const;
    AchievementOpenType OpenType() const;
    AchievementCategory Category() const;
    bool IsEventData() const;

    int32_t MaxCount() const override { return static_cast<int32_t>(DataList.size()); }

    bool IsOpen() const;

    // Tells whether the reward of any achievement can be claimed.
    bool IsGetRewardState() const;

    AchievementState State() const override;

    // Tells whether another group must be completed first.
    bool HasLinkData() const;

    // Returns the first incomplete achievement that the lobby must show, or null.
    std::shared_ptr<AchievementData> GetLobbyDefaultData() const;

    bool ShowPinButton() const { return !GetLobbyDefaultData(); }

    // Counts the complete achievements again and tells the screens.
    void UpdateData();

    // Registers the group and its achievements with what opens them. Call it once, when the manager holds all
    // categories.
    void SetUnlockDataList();

    // Nothing calls these yet.

    int32_t Order() const;

    // Returns null when the group has no such achievement.
    std::shared_ptr<AchievementData> GetDataByIndex(int32_t index) const;

    std::vector<std::shared_ptr<AchievementData>> GetCompleteData() const;

    const AchievementGroupProto* TableData = nullptr;

    // In display order.
    std::vector<std::shared_ptr<AchievementData>> DataList;

    std::vector<std::vector<AchievementUIData>> UIDataList;
    int32_t CompleteCount = 0;

private:
    int32_t ReachedCount() const override { return CompleteCount; }

    void ForgetUnlockEffect() const override;
    const AchievementGroupProto& Row() const;
    std::shared_ptr<AchievementGroupData> PrerequisiteGroup() const;
};

// A group in a cell of the scrolling list.
struct AchievementGroupUIData {
    // Tells whether to draw the arrow from the prerequisite.
    bool ShowArraw() const { return GroupData->HasLinkData(); }

    std::shared_ptr<AchievementGroupData> GroupData;
};
