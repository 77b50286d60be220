#pragma once
#include <algorithm>
#include <cmath>

namespace engine {
// Leaves a sample below `knee` as it is, and rounds off what is louder, so that it stays below `ceiling`.
inline float SoftClip(float sample, float knee, float ceiling)
{
    const float over = std::max(std::abs(sample) - knee, 0.0f);
    return over > 0 ? std::copysign(knee + over / (1 + over / (ceiling - knee)), sample) : sample;
}
} // namespace engine
