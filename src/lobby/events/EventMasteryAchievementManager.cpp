#include "lobby/events/EventMasteryAchievementManager.h"

#include "core/ids/lobby.h"
#include "data/messages/AchievementMessages.h"
#include "data/model/events/EventMasteryAchievementData.h"
#include "data/tables/events/EventFighterMasteryTable.h"
#include "lobby/achievements/AchievementRewards.h"
#include "lobby/frame/NewMarkManager.h"
#include "net/NetworkManager.h"
#include "net/web/calls/AccountCalls.h"

// The record may leave the event out, which the request has named. An empty record says nothing about any event.
static void TakeMasteryRecord(int32_t eventIndex, const EventMasteryAchievementResponse& reply)
{
    EventMasteryAchievementInfo info = reply.Info;
    const bool isEmpty = info.Point == 0 && info.RewardIndexList.empty();
    if (info.EventFighterMasteryIndex == 0 && !isEmpty)
        info.EventFighterMasteryIndex = eventIndex;
    EventMasteryAchievementManager::Instance()->UpdateData(info);
}

void EventMasteryAchievementManager::Initialize()
{
    m_dataList.clear();
    for (const EventFighterMasteryProto& row : TableData::EventFighterMasteryTable::Iter())
        if (row.UseData())
            m_dataList.push_back(
                std::make_shared<EventMasteryAchievementData>(&row, row.eventFighterMasteryPhaseGroup));
}

bool EventMasteryAchievementManager::HasGetReward() const
{
    return std::ranges::any_of(m_dataList, &EventMasteryAchievementData::HasGetReward);
}

std::shared_ptr<EventMasteryAchievementData> EventMasteryAchievementManager::GetData(int32_t eventIndex) const
{
    const auto found = std::ranges::find(m_dataList, eventIndex, &EventMasteryAchievementData::Index);
    return found == m_dataList.end() ? nullptr : *found;
}

void EventMasteryAchievementManager::SendEventInfo(int32_t eventIndex, Then<> then)
{
    const auto received = [then, eventIndex](const EventMasteryAchievementResponse& reply) {
        TakeMasteryRecord(eventIndex, reply);
        then();
    };
    NetworkManager::WEB<AccountCalls>()->SendEventMasteryAchievementInfo(eventIndex,
                                                                         {NetworkManager::WEB<Component>(), received});
}

void EventMasteryAchievementManager::UpdateData(const EventMasteryAchievementInfo& info)
{
    if (const auto event = GetData(info.EventFighterMasteryIndex))
        event->UpdateData(info.Point, info.RewardIndexList);
    NewMarkManager::Instance()->Register(NewMarkUIType::EventMasteryAchievement, HasGetReward());
}

void EventMasteryAchievementManager::GetReward(int32_t eventIndex, int32_t phaseIndex, Then<> then)
{
    const auto event = GetData(eventIndex);
    const auto phase = event ? event->GetPhaseData(phaseIndex) : nullptr;
    if (!phase || !phase->HasGetReward() || m_claim.IsPending())
        return;
    const Then<> announce =
        AchievementRewards::Announce(phase->RewardData, "System.Corvane.Event.Common.Reward.Title.Name");
    const auto claimed = [then, announce, eventIndex](const EventMasteryAchievementResponse& reply) {
        TakeMasteryRecord(eventIndex, reply);
        then();
        announce();
    };
    m_claim = NetworkManager::WEB<AccountCalls>()->SendEventMasteryAchievementReward(
        eventIndex, phaseIndex, {NetworkManager::WEB<Component>(), claimed});
}
