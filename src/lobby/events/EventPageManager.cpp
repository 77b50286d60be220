#include "lobby/events/EventPageManager.h"

#include "core/ids/lobby.h"
#include "data/messages/AttendanceMessages.h"
#include "data/messages/PassMessages.h"
#include "data/model/events/AttendanceData.h"
#include "data/model/events/BattlePassData.h"
#include "data/tables/events/AttendanceTable.h"
#include "data/tables/events/EventAchievementTable.h"
#include "data/tables/events/EventFighterMasteryTable.h"
#include "data/tables/events/EventPageTable.h"
#include "data/tables/events/PassBenefitTable.h"

#include <algorithm>

REGISTER(EventPageManager);

namespace event_pages {
template <class Row>
bool TakeCloseTimeIfOpen(const Row* event, EventPageTabData& tab)
{
    if (!event || !event->IsOpen())
        return false;
    tab.CloseTime = event->CloseTime();
    return true;
}

bool RaisesActionPoints(const PassBenefitProto* benefit)
{
    const auto type = static_cast<BattlePassBenefitType>(benefit->passBenefitType);
    return type == BattlePassBenefitType::MaxApPercent || type == BattlePassBenefitType::MaxAPValue;
}

bool GrantsBenefits(const std::shared_ptr<BattlePassData>& pass)
{
    return pass->IsUpgrade && pass->BenefitGroup() != 0;
}

template <class Event>
bool HasRewardWaiting(const std::shared_ptr<Event>& event)
{
    return event && event->IsOpen() && event->IsGetReward();
}

// An event that is known keeps its object, because its page may be open.
template <class Event>
void AddOrUpdate(std::vector<Event>& events, const Event& known, Event reported)
{
    if (known && reported)
        *known = std::move(*reported);
    else if (reported)
        events.push_back(std::move(reported));
}
} // namespace event_pages

void EventPageManager::SetAttendanceList(std::span<const AttendanceInfo> attendances)
{
    std::erase_if(m_attendanceDataList, [&](const auto& known) {
        return std::ranges::count(attendances, known->Index(), &AttendanceInfo::attendanceIndex) == 0;
    });
    for (const AttendanceInfo& attendance : attendances)
        AddAttendanceData(attendance);
    CheckEventTable();
    OnChangedList.Invoke();
}

void EventPageManager::SetBattlePassList(std::span<const PassInfo> passes)
{
    std::erase_if(m_battlePassDataList, [&](const auto& known) {
        return std::ranges::count(passes, known->PassIndex(), &PassInfo::passMainIndex) == 0;
    });
    for (const PassInfo& pass : passes)
        AddBattlePassData(pass);
    CheckEventTable();
    OnChangedList.Invoke();
}

void EventPageManager::AddAttendanceData(const AttendanceInfo& info)
{
    event_pages::AddOrUpdate(m_attendanceDataList, GetAttendanceInfo(info.attendanceIndex),
                             AttendanceData::Create(info));
}

void EventPageManager::AddBattlePassData(const PassInfo& info)
{
    event_pages::AddOrUpdate(m_battlePassDataList, GetBattlePassData(info.passMainIndex), BattlePassData::Create(info));
}

std::shared_ptr<AttendanceData> EventPageManager::GetAttendanceInfo(int32_t attendanceIndex) const
{
    const auto found = std::ranges::find(m_attendanceDataList, attendanceIndex, &AttendanceData::Index);
    return found == m_attendanceDataList.end() ? nullptr : *found;
}

std::shared_ptr<BattlePassData> EventPageManager::GetBattlePassData(int32_t passIndex) const
{
    const auto found = std::ranges::find(m_battlePassDataList, passIndex, &BattlePassData::PassIndex);
    return found == m_battlePassDataList.end() ? nullptr : *found;
}

void EventPageManager::CheckEventTable()
{
    EventData.clear();
    for (const EventPageProto* row : TableData::EventPageTable::GetEventPageList()) {
        EventPageTabData tab{.Index = row->index(),
                             .Name = row->TabName(),
                             .Type = row->eventType,
                             .EventIndex = row->eventIndex,
                             .IsHideTabRemainTime = row->HideRemainTime()};
        if (CompleteTab(tab))
            EventData.push_back(std::move(tab));
    }
}

bool EventPageManager::CompleteTab(EventPageTabData& tab) const
{
    using event_pages::TakeCloseTimeIfOpen;
    switch (tab.Type) {
    case EventPageType::BattlePass: {
        // A pass is listed even before it opens.
        const auto pass = GetBattlePassData(tab.EventIndex);
        if (!pass)
            return false;
        tab.NewMarkType = NewMarkUIType::EachBattlePass;
        tab.CloseTime = pass->CloseTime;
        return !DateTimeExts::IsTimePassed(pass->CloseTime);
    }
    case EventPageType::Attendance: {
        const auto attendance = GetAttendanceInfo(tab.EventIndex);
        if (!attendance)
            return false;
        tab.NewMarkType = NewMarkUIType::EachAttendance;

        // A personal attendance has no end to count down to.
        tab.IsHidePageRemainTime = attendance->IsPersonal();
        tab.IsHideTabRemainTime = tab.IsHideTabRemainTime || attendance->IsPersonal();
        return attendance->IsPersonal() || TakeCloseTimeIfOpen(TableData::AttendanceTable::Find(tab.EventIndex), tab);
    }
    case EventPageType::EventAchievement:
        tab.NewMarkType = NewMarkUIType::EventAchievement;
        return TakeCloseTimeIfOpen(TableData::EventAchievementTable::Find(tab.EventIndex), tab);
    case EventPageType::EventMasteryAchievement:
        tab.NewMarkType = NewMarkUIType::EventMasteryAchievement;
        return TakeCloseTimeIfOpen(TableData::EventFighterMasteryTable::Find(tab.EventIndex), tab);
    default: return false;
    }
}

bool EventPageManager::IsAttendanceNewMark() const
{
    return std::ranges::any_of(m_attendanceDataList, event_pages::HasRewardWaiting<AttendanceData>);
}

bool EventPageManager::IsAttendanceNewMark(int32_t index) const
{
    return event_pages::HasRewardWaiting(GetAttendanceInfo(index));
}

bool EventPageManager::IsBattlePassNewMark() const
{
    return std::ranges::any_of(m_battlePassDataList, event_pages::HasRewardWaiting<BattlePassData>);
}

bool EventPageManager::IsBattlePassNewMark(int32_t index) const
{
    for (const auto& pass : m_battlePassDataList)
        if (pass->PassIndex() == index && pass->IsOpen())
            return pass->IsGetReward();
    return false;
}

bool EventPageManager::IsBattlePassBenefit() const
{
    return std::ranges::any_of(m_battlePassDataList, event_pages::GrantsBenefits);
}

int32_t EventPageManager::GetBattlePassIndexByBenefit() const
{
    for (const auto& pass : m_battlePassDataList)
        if (pass->BenefitGroup() != 0)
            return pass->PassIndex();
    return 0;
}

DateTime EventPageManager::GetBattlePassBenefitEndTime() const
{
    std::optional<DateTime> earliest;
    for (const auto& pass : m_battlePassDataList) {
        if (!event_pages::GrantsBenefits(pass) || DateTimeExts::IsTimePassed(pass->CloseTime))
            continue;
        const auto benefits = TableData::PassBenefitTable::GetPassBenefitList(pass->BenefitGroup());
        if (std::ranges::any_of(benefits, event_pages::RaisesActionPoints))
            earliest = std::min(earliest.value_or(pass->CloseTime), pass->CloseTime);
    }
    return earliest.value_or(DateTime());
}

// --- Nothing calls these yet ---

void EventPageManager::Initialize()
{
    EventData.clear();
    m_attendanceDataList.clear();
    m_battlePassDataList.clear();
}
