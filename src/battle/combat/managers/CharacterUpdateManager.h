#pragma once
#include "core/patterns/ComponentSingleton.h"

// Runs the battle's frame on each fixed step while the netcode doesn't: before and between rounds. NetCodeUpdate_Base
// runs the same steps in a round, so change both.
class CharacterUpdateManager : public ComponentSingleton<CharacterUpdateManager> {
public:
    void OnFixedStep() override;

    FIELDS_OF(CharacterUpdateManager, Component)
};
