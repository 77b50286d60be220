#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/patterns/ComponentSingleton.h"

#include <memory>
#include <span>
#include <vector>

class InGameData;
struct AchievementUpdateData;
class AchievementCategoryData;
class AchievementData;
class AchievementGroupData;
struct AchievementInfo;

// Owns the achievements of the account and applies the progress that the servers send.
class AchievementManager : public ComponentSingleton<AchievementManager> {
public:
    // Returns the first category that is visible.
    AchievementCategory DefaultCategory() const
    {
        return NotBuilt("AchievementManager::DefaultCategory", AchievementCategory::Achievement);
    }

    // Builds the achievements from their tables, when the player enters the game.
    void Initialize();

    // Applies the progress that a server has sent.
    void UpdateData(const AchievementInfo& info);
    void UpdateData(std::span<const AchievementInfo> infos);

    // Tells whether only the client can see the achievement's progress.
    bool IsOnlyCheckClientData(const AchievementData& achievement) const;

    // Searches the categories and then the event pages. Returns null when there is no such achievement.
    std::shared_ptr<AchievementData> GetDataByIndex(int32_t index) const;

    // Returns null when no category has the group.
    std::shared_ptr<AchievementGroupData> GetGroupDataByIndex(int32_t index) const;

    // Marks those that have just become open, so that the screen plays their unlock effect.
    void UpdateUnlockData(std::span<AchievementData* const> achievements,
                          std::span<AchievementGroupData* const> groups);

    // The visible categories, in the order of their table. Empty until the achievements are loaded.
    // While this is off, completed achievements wait to be announced. Switching it off hides the notice on screen.
    void SetShowCompleteNoticeFlag(bool show);

    std::vector<std::shared_ptr<AchievementCategoryData>> CategoryDataList;

    // Returns what this battle adds to the achievements that only the client counts.
    std::vector<AchievementUpdateData> GetUpdateDataList(const InGameData& battle) const;

    std::vector<std::shared_ptr<AchievementData>> GetLobbyDataList() const
    {
        return NotBuilt("AchievementManager::GetLobbyDataList", std::vector<std::shared_ptr<AchievementData>>());
    }

    // The group that is pinned to the lobby, or null.
    std::shared_ptr<AchievementGroupData> PinGroupData;

    FIELDS_OF(AchievementManager, Component)
};
