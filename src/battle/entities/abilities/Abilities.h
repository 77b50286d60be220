#pragma once
// The kinds of passive abilities.
#include "battle/entities/abilities/AbilityBase.h"
#include "core/ids/battle.h"
#include "core/pool/PooledCopy.h"

// Adds to one of the owner's stats while it is on. Each call of Active adds, and each call of Deactive subtracts.
class AbilityStat : public AbilityBase {
public:
    void Initialize(Character* owner, ids::BattleStat battleStat, float value, OptionalCondition activeCondition,
                    OptionalCondition deactiveCondition);
    void Active() override;
    void Deactive() override;
    void OnStatsRefreshed() override;

    void DeSerialize() override { RestoreAndSwitch(); }

    ids::BattleStat BattleStat{};
    Fixed64 Value;

private:
    void AddToStat(Fixed64 amount) const;
};

// Drains hit, rage or guard points at regular intervals. The HUD isn't told of a loss of hit points.
class AbilityDot : public AbilityBase {
public:
    // `time` is the interval in seconds, and `value` what each tick takes.
    void Initialize(Character* owner, AbilityDotType dotType, float time, float value,
                    OptionalCondition activeCondition, OptionalCondition deactiveCondition);
    void Update() override;

    // Drains once, now.
    void Apply();

    AbilityDotType DotType{};
    Fixed64 Value;

    // The frames between two ticks, at least 1.
    int32_t CheckFrame = 1;
};

// Keeps the owner in a condition, such as max mode, while it is on.
class AbilityActorCondition : public AbilityBase {
public:
    void Initialize(Character* owner, ActorConditions condition, OptionalCondition activeCondition,
                    OptionalCondition deactiveCondition);
    void Active() override;
    void Deactive() override;

    ActorConditions Condition = ActorConditions::None;
};

// Ends the cool times of some skills when it is switched on.
class AbilityCooltime : public AbilityBase {
public:
    void Initialize(Character* owner, OptionalCondition activeCondition, OptionalCondition deactiveCondition,
                    std::vector<SkillSlotType> targetTypes);
    void Active() override;

private:
    std::vector<SkillSlotType> m_targetTypes;
};

// The base of abilities that show a template while they are on. They end with the owner's death.
class AbilityVisual : public AbilityBase {
public:
    void Initialize(Character* owner, OptionalCondition activeCondition, OptionalCondition deactiveCondition,
                    std::string_view effectPath);

    bool IsDeadDeactive() const override { return true; }

    void DeSerialize() override { RestoreAndSwitch(); }

protected:
    // Returns null while the path names no loaded template.
    SceneObject* EffectTemplate();

private:
    std::string m_effectPath;
    Ref<SceneObject> m_template;
};

// Shows a pooled copy of the template on the owner's body.
// Only functions of SkillAbility that nothing calls yet use this.
class AbilityEffect : public AbilityVisual {
public:
    void Active() override;
    void Deactive() override;

private:
    PooledCopy m_effect;
};

// Lays the template's BattleEffect over the owner.
class AbilityBattleEffect : public AbilityVisual {
public:
    void Active() override;
    void Deactive() override;

private:
    Ref<BattleEffect> m_battleEffect;
};
