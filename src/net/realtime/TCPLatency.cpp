#include "net/realtime/TCPLatency.h"

#include <algorithm>
#include <numeric>

namespace TCPData {
LatencyState TCPLatency::GetStateByLatency(int32_t milliseconds)
{
    if (milliseconds <= 100)
        return LatencyState::Green;
    if (milliseconds <= 200)
        return LatencyState::Yellow;
    return milliseconds <= 250 ? LatencyState::Orange : LatencyState::Red;
}

// --- Nothing calls these yet ---

void TCPLatency::Add(int32_t milliseconds)
{
    m_history[m_next] = milliseconds;
    m_next = (m_next + 1) % HistoryCount;
}

float TCPLatency::Mean() const
{
    const auto end = std::ranges::find(m_history, EmptyValue);
    const auto count = end - m_history.begin();
    return count == 0 ? 0 : std::accumulate(m_history.begin(), end, 0.0f) / count;
}
} // namespace TCPData
