#pragma once
#include "core/ids.h"
#include "core/ids/net.h"

#include <array>
#include <vector>

namespace TCPData {
using LatencyState = ids::TCPData_LatencyState;

// The last latencies of a connection, in milliseconds.
class TCPLatency {
public:
    static constexpr size_t HistoryCount = 20;
    static constexpr int32_t EmptyValue = 0;

    static LatencyState GetStateByLatency(int32_t milliseconds);

    // Takes the place of the oldest value.
    void Add(int32_t milliseconds);

    // The mean of the slots before the first empty one, or 0.
    float Mean() const;

    LatencyState State() const { return GetStateByLatency(static_cast<int32_t>(Mean())); }

private:
    std::array<int32_t, HistoryCount> m_history{};
    size_t m_next = 0;
};

// One value for each player, which follows a rise at once and a fall slowly.
// Nothing in the program uses this yet.
class RollingAverage {
public:
    RollingAverage(size_t playerCount, int32_t initialValue) : m_values(playerCount, initialValue) {}

    // Ignores a player who doesn't exist.
    void Add(int32_t value, size_t player);

    // Returns the smallest int32 when there are no players.
    int32_t Max() const;

private:
    std::vector<int32_t> m_values;
};
} // namespace TCPData
