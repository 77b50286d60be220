#include "lobby/events/EventPageManager.h"

#include "core/diagnostics/NotBuilt.h"

bool EventPageManager::IsBattlePassBenefit() const
{
    return NotBuilt("EventPageManager::IsBattlePassBenefit", false);
}
