#include "lobby/events/EventPageManager.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(EventPageManager);

bool EventPageManager::IsBattlePassBenefit() const
{
    return NotBuilt("EventPageManager::IsBattlePassBenefit", false);
}

int32_t EventPageManager::GetBattlePassIndexByBenefit() const
{
    return NotBuilt("EventPageManager::GetBattlePassIndexByBenefit", 0);
}

DateTime EventPageManager::GetBattlePassBenefitEndTime() const
{
    return NotBuilt("EventPageManager::GetBattlePassBenefitEndTime", DateTime());
}

bool EventPageManager::IsOpenEventPage() const
{
    return NotBuilt("EventPageManager::IsOpenEventPage", false);
}

bool EventPageManager::IsAttendanceNewMark() const
{
    return NotBuilt("EventPageManager::IsAttendanceNewMark", false);
}

bool EventPageManager::IsAttendanceNewMark(int32_t) const
{
    return NotBuilt("EventPageManager::IsAttendanceNewMark", false);
}

bool EventPageManager::IsBattlePassNewMark() const
{
    return NotBuilt("EventPageManager::IsBattlePassNewMark", false);
}

bool EventPageManager::IsBattlePassNewMark(int32_t) const
{
    return NotBuilt("EventPageManager::IsBattlePassNewMark", false);
}

void EventPageManager::CheckEventTable()
{
    return NotBuilt("EventPageManager::CheckEventTable");
}
