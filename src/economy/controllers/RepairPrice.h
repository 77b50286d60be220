#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

// Returns what it costs to restore that many points of durability: at least 1, with halves rounded to even.
inline int32_t RepairPrice(float ratePerPoint, int32_t points, float resilience)
{
    const float price = std::nearbyint(ratePerPoint * static_cast<float>(points) / (resilience > 0 ? resilience : 1));
    return price >= 1 ? static_cast<int32_t>(std::min<double>(price, INT32_MAX)) : 1;
}
