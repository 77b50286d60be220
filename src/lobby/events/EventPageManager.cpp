#include "lobby/events/EventPageManager.h"

#include "core/diagnostics/NotBuilt.h"

REGISTER(EventPageManager);

bool EventPageManager::IsBattlePassBenefit() const
{
    return NotBuilt("EventPageManager::IsBattlePassBenefit", false);
}
