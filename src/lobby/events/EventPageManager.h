#pragma once
#include "core/patterns/ComponentSingleton.h"

// Keeps the account's attendance events and battle passes.
class EventPageManager : public ComponentSingleton<EventPageManager> {
public:
    // Tells whether an upgraded pass grants its benefits.
    bool IsBattlePassBenefit() const;

    // Returns the pass whose upgrade grants the benefits, or 0.
    int32_t GetBattlePassIndexByBenefit() const;

    FIELDS_OF(EventPageManager, Component)
};
