#pragma once
#include "battle/Fwd.h"
#include "engine/scene/Component.h"

// The base of the banners and cut-ins that a skill shows over the battle.
class UIUnit_ShowUIStopGame : public Component {
public:
    // Runs when the unit has appeared and knows its owner and skill.
    virtual void ShowUI() {}

    // Runs before the unit goes back to its pool.
    virtual void EndUI() {}

    Ref<Actor> Owner;
    Ref<Skill> MySkill;

    FIELDS_OF(UIUnit_ShowUIStopGame, Component)
};
