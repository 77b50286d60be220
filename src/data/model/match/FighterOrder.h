#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <span>

// Reads the order in which the fighters of a team step in. The list has, for the fighter in each team slot, its turn
// from 1 on, or 0 while none is chosen. The order doesn't own the list.
class FighterOrder {
public:
    template <std::convertible_to<std::span<const int32_t>> List>
    FighterOrder(const List& turns) : m_turns(turns)
    {}

    // Returns 0 also for a slot that the list doesn't have.
    int32_t TurnOf(int32_t slot) const { return slot >= 0 && slot < std::ssize(m_turns) ? m_turns[slot] : 0; }

    // Returns -1 when no fighter has this turn.
    int32_t SlotOf(int32_t turn) const
    {
        const auto found = std::ranges::find(m_turns, turn);
        return found == m_turns.end() ? -1 : static_cast<int32_t>(found - m_turns.begin());
    }

private:
    std::span<const int32_t> m_turns;
};
