#include "bots/opponents/FighterPlan.h"

#include <map>

namespace bots {
const FighterPlan& PlanOf(Fighter fighter)
{
    using enum ids::Ombrine_AnimationState;
    using When = PlannedMove::When;
    static const std::map<Fighter, FighterPlan> plans = {
        // Gets in and stays in.
        {Fighter::Ash,
         {1.5f,
          30,
          {{Combo, 0, 1.8f, 7, 2, Combo},
           {Skill01, 1.2f, 2.7f, 1, 2, DerivedSkill},
           {Skill02, 1.6f, 3, 1},
           {Skill03, 0, 1.7f, 5}}}},
        // Draws in and grabs.
        {Fighter::Slate,
         {1.4f,
          35,
          {{Combo, 0, 1.8f, 1, 2, Combo},
           {Skill01, 1, 2.3f, 2, 45},
           {Skill02, 0, 1.5f, 6},
           {Skill02, 0, 1.5f, 1, 2, None, When::Awaited},
           {Skill03, 0, 2.4f, 2}}}},
        // Shoots, charges, and appears behind the opponent.
        {Fighter::Bolt,
         {3,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 2.2f, 6, 3},
           {Skill02, 1.8f, 4, 3},
           {Skill03, 2, 3.8f, 2},
           {Skill03, 3.8f, 6, 3, 40}}}},
        // Hops away from whoever comes near, and throws at who stays away.
        {Fighter::Wren,
         {1.7f,
          40,
          {{Combo, 0, 1.8f, 5, 2, Combo},
           {Skill01, 3, 5, 3, 2, DerivedSkill},
           {Skill02, 1.5f, 3.2f, 1},
           {Skill03, 0, 2, 6}}}},
        // Waits for an attack, and answers it.
        {Fighter::Pike,
         {1.8f,
          35,
          {{Combo, 0, 1.8f, 3, 2, Combo},
           {Skill01, 0, 2.6f, 3, 2, None, When::Attacked},
           {Skill02, 0, 2.9f, 5},
           {Skill03, 0, 8, 1, 2, None, When::ShotAt},
           {Skill03, 0, 1.8f, 2}}}},
        // Throws up thorns from afar, and a hedge of them at close range.
        {Fighter::Moss,
         {1.4f,
          30,
          {{Combo, 0, 1.8f, 4, 2, Combo}, {Skill01, 2.5f, 4.5f, 1}, {Skill02, 1.8f, 3, 1}, {Skill03, 0, 1.9f, 8}}}},
    };
    // A fighter without a plan walks up, and tries everything at close range.
    static const FighterPlan simplePlan{
        1.4f, 30, {{Combo, 0, 1.8f, 4, 2, Combo}, {Skill01, 0, 2, 1}, {Skill02, 0, 2, 1}, {Skill03, 0, 2, 1}}};
    const auto plan = plans.find(fighter);
    return plan != plans.end() ? plan->second : simplePlan;
}
} // namespace bots
