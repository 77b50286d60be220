#pragma once
#include "app/ui/Then.h"
#include "core/patterns/ComponentSingleton.h"
#include "data/model/achievements/AchievementData.h"
#include "net/web/WebCall.h"

#include <array>
#include <deque>
#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

class AchievementCategoryData;
class EventAchievementData;
class InGameData;
class UIUnit_AchievementComplete;

// Owns the achievements of the account, applies the progress that the servers send, claims rewards, and announces what
// has been completed.
class AchievementManager : public ComponentSingleton<AchievementManager> {
public:
    // Builds the achievements from their tables, without progress. Those of the previous sign-in are dropped.
    void Initialize();

    // Returns the first category that is not hidden.
    AchievementCategory DefaultCategory() const;

    // These return null when nothing matches. GetDataByIndex also finds the achievements of events.
    std::shared_ptr<AchievementCategoryData> GetCategoryData(AchievementCategory category) const;
    std::shared_ptr<AchievementGroupData> GetGroupDataByIndex(int32_t index) const;
    std::shared_ptr<AchievementData> GetDataByIndex(int32_t index) const;
    std::shared_ptr<EventAchievementData> GetEventData(int32_t eventIndex) const;

    // The positions run from platinum to bronze.
    const AchievementTrophyData* GetTrophyData(size_t position) const;

    // Tells whether a running event has a reward to claim.
    bool HasGetRewardEventData() const;

    // Tells whether only the client can see the achievement's progress.
    bool IsOnlyCheckClientData(int32_t index) const;

    // Returns the goal that the tables put into the lobby, and the next one of the pinned group. Either may be missing.
    std::vector<std::shared_ptr<AchievementData>> GetLobbyDataList() const;

    // Pins the group to the lobby, also for later starts. Null unpins.
    void SetPinGroupData(std::shared_ptr<AchievementGroupData> group);

    // Applies the progress that a server has sent. The cost of a record doesn't grow with the number of groups.
    void UpdateData(const AchievementInfo& info);
    void UpdateData(std::span<const AchievementInfo> infos);

    // Returns what this battle adds to the achievements that only the client counts.
    std::vector<AchievementUpdateData> GetUpdateDataList(const InGameData& battle) const;

    // Marks those that have just become open, so that the screen plays their unlock effect.
    void UpdateUnlockData(std::span<AchievementData* const> achievements,
                          std::span<AchievementGroupData* const> groups);

    // Claims the reward and shows it. Does nothing unless the reward is waiting, nor while another claim is under way.
    void SendGetReward(const std::shared_ptr<AchievementData>& achievement);

    // Replaces the one listener that hears of each successful claim.
    void SetCallback(Then<> claimed) { m_updateCallack = std::move(claimed); }

    // While this is off, completed achievements wait to be announced. Switching it off hides the notice on screen.
    void SetShowCompleteNoticeFlag(bool show);

    // Shows the next waiting notice, or begins to load its widget.
    void ShowComplete();

    void CloseCompleteNoti();

    // Lets the notice on screen stay for its whole time again.
    void RefreshCompleteNotiTime();

    void OnFrame() override;

    // Nothing calls these yet.

    // Returns null when nothing matches.
    std::shared_ptr<AchievementGroupData> GetGroupDataByOrder(int32_t order) const;

    // Leaves out the achievements of events.
    std::vector<std::shared_ptr<AchievementData>> GetCompleteData() const;

    // The categories in use, in the order of their tabs.
    std::vector<std::shared_ptr<AchievementCategoryData>> CategoryDataList;

    std::vector<std::shared_ptr<EventAchievementData>> EventAchievementDataList;

    // The group that is pinned to the lobby, or null.
    std::shared_ptr<AchievementGroupData> PinGroupData;

    FIELDS_OF(AchievementManager, Component)

private:
    void BuildCategories();
    void BuildIndex();
    void Count(const AchievementData& achievement, int32_t step);
    Routine LoadNotice();

    std::unordered_map<int32_t, std::shared_ptr<AchievementData>> m_dataByIndex;
    std::unordered_map<int32_t, std::shared_ptr<AchievementGroupData>> m_groupByIndex;
    std::vector<std::shared_ptr<AchievementData>> m_onlyCheckClientDataList;
    std::array<AchievementTrophyData, 4> m_trophyDataList;

    // The numbers of rewards that wait to be claimed in the categories, and in events whether running or not.
    int32_t m_waitingRewards = 0;
    int32_t m_waitingEventRewards = 0;

    WebCall m_claim;
    Then<> m_updateCallack;

    Ref<UIUnit_AchievementComplete> m_uiComplete;
    std::deque<std::shared_ptr<AchievementData>> m_completeDataQueue;
    float m_durationTime = 0; // seconds
    double m_startTime = 0;
    bool m_showCompleteNotice = false;
    bool m_isUILoadProcess = false;
};
