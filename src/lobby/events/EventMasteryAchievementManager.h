#pragma once
#include "core/diagnostics/NotBuilt.h"
#include "core/patterns/Singleton.h"

// Keeps the account's progress in the mastery events.
class EventMasteryAchievementManager : public Singleton<EventMasteryAchievementManager> {
public:
    void Initialize() { return NotBuilt("EventMasteryAchievementManager::Initialize"); }
};
