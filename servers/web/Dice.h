#pragma once
#include <algorithm>
#include <cstdint>
#include <random>

namespace servers {
// The tables write chances in ten-thousandths.
constexpr int32_t Certain = 10'000;

// Both ends are included.
inline int32_t Roll(int32_t lowest, int32_t highest)
{
    std::random_device dice;
    return std::uniform_int_distribution(lowest, std::max(lowest, highest))(dice);
}

inline bool Succeeds(int32_t chance)
{
    return Roll(1, Certain) <= chance;
}
} // namespace servers
