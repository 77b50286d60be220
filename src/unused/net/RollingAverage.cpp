/*
 * Keeps a smoothed value for each player and gives the highest.
 */
#include "unused/net/RollingAverage.h"

#include "net/realtime/TCPLatency.h"

#include <algorithm>

namespace TCPData {
void RollingAverage::Add(int32_t value, size_t player)
{
    if (player >= m_values.size())
        return;
    int32_t& current = m_values[player];
    // A fall moves a tenth of the way, rounded up: 51 after 100 gives (51 + 9 + 900) / 10 = 96.
    current = value > current ? value : static_cast<int32_t>((value + 9 * int64_t{current}) / 10);
}

int32_t RollingAverage::Max() const
{
    return m_values.empty() ? INT32_MIN : std::ranges::max(m_values);
}
} // namespace TCPData
