#pragma once
#include "battle/Fwd.h"
#include "engine/base/Object.h"

#include <memory>
#include <string_view>
#include <vector>

// The passive abilities that a skill switches on when it is cast. Only the max-mode skill has any. The owner's ability
// manager owns them; this class keeps their ids.
class SkillAbility {
public:
    void Initialize(Skill* skill);

    // Starts all abilities over, also those that are on.
    void Apply();

    // The abilities stay with the owner's manager.
    void Release();

    // These abilities last until the owner's rage points are gone.
    void CreateAbilityDot(float time, float value);
    void CreateAbilityStat(BattleStat stat, float value);
    void CreateAbilityCondition(ActorConditions condition);
    void CreateAbilityBattleEffect(std::string_view path);

    // Ends the cool times of the skill slots that the mode's settings name.
    void CreateAbilityCooltime();

    // This ability too lasts until the owner's rage points are gone. Nothing calls this yet.
    void CreateAbilityEffect(std::string_view path);

    std::vector<int32_t> abilityIdList;

private:
    void Add(std::unique_ptr<AbilityBase> ability);

    Ref<Character> m_owner;
};
