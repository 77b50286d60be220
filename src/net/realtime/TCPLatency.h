#pragma once
#include "core/ids.h"
#include "core/ids/net.h"

#include <array>

namespace TCPData {
using LatencyState = ids::TCPData_LatencyState;

// The last latencies of a connection, in milliseconds.
class TCPLatency {
public:
    static constexpr size_t HistoryCount = 20;
    static constexpr int32_t EmptyValue = 0;

    static LatencyState GetStateByLatency(int32_t milliseconds);

    // Nothing calls these yet.

    // Takes the place of the oldest value.
    void Add(int32_t milliseconds);

    // The mean of the slots before the first empty one, or 0.
    float Mean() const;

    LatencyState State() const { return GetStateByLatency(static_cast<int32_t>(Mean())); }

private:
    std::array<int32_t, HistoryCount> m_history{};
    size_t m_next = 0;
};
} // namespace TCPData
