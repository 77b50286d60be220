#pragma once
#include "battle/entities/abilities/AbilityBase.h"

#include <memory>

// Owns a fighter's passive abilities, and switches them on and off once per step.
class AbilityManager {
public:
    using Abilities = std::vector<std::unique_ptr<IAbility>>;

    // Returns the number for the next ability.
    int32_t GetID() const { return static_cast<int32_t>(m_abilityList.size()); }

    // Tells whether an ability with the same number is held.
    bool Contains(const IAbility* ability) const { return ability && Find(ability->ID); }

    // Drops null, and an ability whose number is taken. Call these while the fighter is set up: no snapshot holds the
    // list, so what is added during a round outlives a rollback.
    void Add(std::unique_ptr<IAbility> ability);
    void Add(Abilities abilities);

    // These switch an ability on, and off first if it is on. An unknown number does nothing.
    void Apply(IAbility* ability);
    void Apply(int32_t abilityID);
    void Apply(std::span<const int32_t> abilityIdList);

    // Switches off the abilities that only Apply switches on.
    void EndApplied();

    void Update();

    // Lets the abilities that are on add their bonuses again. Call it after the owner's stats have been reset.
    void OnStatsRefreshed();

    // Moves the abilities' frame stamps to frame 0. Call it when the frame counter starts over.
    void OnFramesRestarted();

    // Switches off the abilities that are on, and drops them all.
    void Release();

    void SerializeMemento();
    void DeSerializeMemento();
    void ReturnRingBuffer();

    const Abilities& abilities() const { return m_abilityList; }

private:
    IAbility* Find(int32_t abilityID) const;

    Abilities m_abilityList;
};
