#pragma once
#include "app/ui/Then.h"
#include "core/patterns/Singleton.h"
#include "net/web/WebCall.h"

#include <memory>
#include <vector>

class EventMasteryAchievementData;
struct EventMasteryAchievementInfo;

// Keeps the account's progress in the mastery events. An event's state is known once SendEventInfo has succeeded.
class EventMasteryAchievementManager : public Singleton<EventMasteryAchievementManager> {
public:
    // Builds the events from their table, without progress.
    void Initialize();

    bool HasGetReward() const;

    // Returns null when there is no such event.
    std::shared_ptr<EventMasteryAchievementData> GetData(int32_t eventIndex) const;

    // Asks the server for the event's state. `then` runs only on success.
    void SendEventInfo(int32_t eventIndex, Then<> then);

    void UpdateData(const EventMasteryAchievementInfo& info);

    // Claims a phase's reward and shows it. Does nothing unless the reward is waiting, nor while another claim is
    // under way. `then` runs only on success.
    void GetReward(int32_t eventIndex, int32_t phaseIndex, Then<> then);

private:
    std::vector<std::shared_ptr<EventMasteryAchievementData>> m_dataList;
    WebCall m_claim;
};
