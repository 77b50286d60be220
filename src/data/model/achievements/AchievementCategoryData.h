#pragma once
#include "data/model/achievements/AchievementGroupData.h"

// One tab of the achievement screen, with its groups.
class AchievementCategoryData {
public:
    // The number of groups in a line of the list.
    static constexpr int32_t splitCount = 4;

    // Builds the category's groups. Without a row the category is empty.
    explicit AchievementCategoryData(const AchievementCategoryProto* tableData);

    AchievementCategory Category() const;
    std::string Name() const;
    std::string_view CategorySpriteName() const;
    bool IsHideAtAllClear() const;

    // Tells whether every group is complete and has no reward left to claim.
    bool IsComplete() const;

    // The tab is hidden when it has no groups, and when it is complete if its row says so.
    bool IsHide() const;

    // Tells whether a reward can be claimed.
    bool IsGetRewardState() const;

    // Returns null when nothing matches.
    std::shared_ptr<AchievementGroupData> GetGroupDataByIndex(int32_t index) const;

    // Registers all groups and achievements with what opens them. Call it once, when the manager holds all categories.
    void SetUnlockDataList();

    // Nothing calls these yet.

    // Tells whether a reward can be claimed, and leaves out the groups of events.
    bool HasGetRewardData() const;

    // These return null when nothing matches.
    std::shared_ptr<AchievementGroupData> GetGroupDataByOrder(int32_t order) const;
    std::shared_ptr<AchievementData> GetDataByIndex(int32_t index) const;

    std::vector<std::shared_ptr<AchievementData>> GetCompleteData() const;

    const AchievementCategoryProto* TableData = nullptr;

    // In display order.
    std::vector<std::shared_ptr<AchievementGroupData>> GroupDataList;

    std::vector<std::vector<AchievementGroupUIData>> GroupUIDataList;
};
