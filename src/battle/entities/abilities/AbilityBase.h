#pragma once
#include "battle/entities/abilities/AbilityCondition.h"
#include "battle/netcode/snapshots/Saved.h"
#include "engine/base/Object.h"

#include <optional>

// What a round changes in a passive ability.
struct AbilityMemento {
    static constexpr auto PoolType = SyncSimulation::GameStateType::Ability;

    bool isActive = false;

    // The frame in which the ability was initialised, and that of its last tick.
    int32_t activeFrame = 0;
    int32_t lastActiveFrame = 0;

    FIELDS(AbilityMemento, isActive, activeFrame, lastActiveFrame)
};

// A passive effect on a fighter, which the AbilityManager switches on and off by its two conditions.
class AbilityBase : public StateOwner {
public:
    using OptionalCondition = std::optional<AbilityCondition>;

    virtual ~AbilityBase() = default;

    // Takes the next free number of the owner's manager, so add the ability there before initialising another.
    void Initialize(Character* owner, OptionalCondition activeCondition, OptionalCondition deactiveCondition);

    void SetDeactiveCallback(std::function<void()> deactiveCallback) { DeactiveCallback = std::move(deactiveCallback); }

    bool IsActive() const { return m_state.isActive; }

    // Tells whether the owner's death switches the ability off.
    virtual bool IsDeadDeactive() const { return false; }

    // Runs when the condition for it has come true. Gives what Deactive takes back.
    virtual void Active() { m_state.isActive = true; }

    // Runs the callback when the ability was on.
    virtual void Deactive();

    // Runs in every step in which the ability stays on.
    virtual void Update() {}

    // Runs after the owner's stats have been computed anew, which drops all bonuses.
    virtual void OnStatsRefreshed() {}

    void OnFramesRestarted()
    {
        m_state.activeFrame = 0;
        m_state.lastActiveFrame = 0;
    }

    virtual bool CheckActiveCondition() const;
    virtual bool CheckDeactiveCondition() const;

    // These run with the snapshots of the fight.
    virtual void Serialize() { SaveStates(); }

    virtual void DeSerialize() { RestoreStates(); }

    // The ability's number within its manager.
    int32_t ID = 0;

    Ref<Character> Owner;
    OptionalCondition ActiveCondition;
    OptionalCondition DeactiveCondition;
    std::function<void()> DeactiveCallback;

protected:
    Saved<AbilityMemento> m_state{this};

    // Restores the state and, when that flips the flag, switches the ability to match it. The callback doesn't run.
    void RestoreAndSwitch();
};

using IAbility = AbilityBase;
