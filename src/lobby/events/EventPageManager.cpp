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
