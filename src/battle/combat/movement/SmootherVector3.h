#pragma once
#include "engine/math/Math.h"

#include <vector>

// A moving average over the last few vectors. Slots that have had no sample yet count as zero.
class SmootherVector3 {
public:
    explicit SmootherVector3(int32_t sampleSize);

    void ClearAll();

    // Replaces the oldest sample, and returns the mean.
    Vec3 Sampling(Vec3 sample);

private:
    std::vector<Vec3> m_history;
    size_t m_nextUpdateSlot = 0;
    float m_invCount;
};
