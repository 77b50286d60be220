#pragma once
#include <cstdint>
#include <initializer_list>
#include <optional>

// For things that pass through phases: an enumeration of at most 32 phases, and one table that says where each event
// leads. An event that the table doesn't name for the present phase comes too late, too early or twice, and changes
// nothing.

template <class Phase>
class PhaseSet {
public:
    constexpr PhaseSet(std::initializer_list<Phase> phases)
    {
        for (const Phase phase : phases)
            m_bits |= BitOf(phase);
    }

    constexpr bool Contains(Phase phase) const { return m_bits & BitOf(phase); }

private:
    static constexpr uint32_t BitOf(Phase phase) { return uint32_t(1) << static_cast<uint32_t>(phase); }

    uint32_t m_bits = 0;
};

// One line of the table.
template <class Phase, class Event>
struct PhaseStep {
    Event event;
    PhaseSet<Phase> from;
    Phase to;
};

// Returns nothing when the event has no meaning in the phase `now`.
template <class Phase, class Event, size_t Size>
constexpr std::optional<Phase> NextPhase(const PhaseStep<Phase, Event> (&table)[Size], Phase now, Event event)
{
    for (const PhaseStep<Phase, Event>& step : table)
        if (step.event == event && step.from.Contains(now))
            return step.to;
    return std::nullopt;
}
