#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <span>

namespace CharacterData {
class Character;
}

// Keeps count of the account's fatigue pool while a team is chosen. The pool pays what the fighters lack of the mode's
// cost.
class FatigueChecker {
public:
    // Takes the pool as it is now. An unknown mode costs nothing.
    explicit FatigueChecker(int32_t modeIndex);

    // Returns what the pool has to pay for a fighter with these points.
    int32_t CalculateChangeValue(int32_t fighterFatigue) const { return std::max(CheckValue - fighterFatigue, 0); }

    bool CheckFatigue(int32_t fighterFatigue) const { return CurrentValue >= CalculateChangeValue(fighterFatigue); }

    // Starts from the whole pool again and pays for the chosen fighters. Slots may be null.
    void UpdateFatigueValue(std::span<const std::shared_ptr<CharacterData::Character>> chosen);

    // What is left of the pool.
    int32_t CurrentValue = 0;

    // The mode's cost for each fighter.
    int32_t CheckValue = 0;

private:
    int32_t m_totalValue = 0;
};
