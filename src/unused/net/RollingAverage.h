#pragma once
#include <vector>

namespace TCPData {
// One value for each player, which follows a rise at once and a fall slowly.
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
