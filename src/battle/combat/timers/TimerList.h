#pragma once
#include "battle/combat/timers/Timer.h"
#include "battle/entities/base/Part.h"
#include "core/ids/core.h"

#include <array>
#include <memory>

// Owns at most one timer of each type, and tells its owner when one has run out. What follows then hangs on the type
// alone, so a timer that a rollback brings back leads to the same.
class TimerList {
public:
    static constexpr size_t TypeCount = static_cast<size_t>(TimerType::GuardPointRecovery) + 1;

    // The state of all timers, by type.
    using Snapshot = std::array<Timer::Fields, TypeCount>;

    explicit TimerList(std::function<void(TimerType)> onEnd) : m_onEnd(std::move(onEnd)) {}

    // Adds a timer that the TimerManager steps. An existing timer of that type stays.
    void Add(TimerType type);

    // Returns null for a type that wasn't added.
    Timer* Get(TimerType type) { return WithoutConst(std::as_const(*this).Get(type)); }

    const Timer* Get(TimerType type) const;

    // Starts the timer over. Does nothing for a type that wasn't added.
    void Start(TimerType type, float seconds);

    void RemoveAll();

    void Save(Snapshot& snapshot) const;

    void Restore(const Snapshot& snapshot);

private:
    std::function<void(TimerType)> m_onEnd;
    std::array<std::unique_ptr<Timer>, TypeCount> m_timerList;
};
