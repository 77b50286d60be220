#pragma once
#include "data/tables/Fwd.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class AchievementData;
class AchievementGroupData;

// The page of a time-limited event that consists of ordinary achievements.
class EventAchievementData {
public:
    // Without a row the page is empty and has ended.
    explicit EventAchievementData(const EventAchievementProto* tableData);

    int32_t Index() const;
    int32_t GroupIndex() const;
    int32_t HelpIndex() const;
    std::string Name() const;
    std::string Desc() const;
    const std::string& TexturePath() const;
    bool IsOpen() const;
    bool EventEnd() const;

    // Puts the achievements with a reward to claim first and the finished ones last.
    void SortList();

    bool HasGetRewardData() const;

    // Returns null when the page has no such achievement. Nothing calls this yet.
    std::shared_ptr<AchievementData> GetAchievementData(int32_t index) const;

    const EventAchievementProto* TableData = nullptr;
    std::vector<std::shared_ptr<AchievementData>> DataList;

private:
    const EventAchievementProto& Row() const;

    // The group that the achievements ask whether they are open.
    std::shared_ptr<AchievementGroupData> m_group;
};
