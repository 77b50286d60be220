#include "battle/combat/movement/SmootherVector3.h"

#include <algorithm>

SmootherVector3::SmootherVector3(int32_t sampleSize)
    : m_history(std::max(sampleSize, 0)), m_invCount(sampleSize > 0 ? 1.0f / sampleSize : 0)
{}

void SmootherVector3::ClearAll()
{
    std::ranges::fill(m_history, Vec3{});
    m_nextUpdateSlot = 0;
}

Vec3 SmootherVector3::Sampling(Vec3 sample)
{
    if (m_history.empty())
        return {};
    m_history[m_nextUpdateSlot] = sample;
    m_nextUpdateSlot = (m_nextUpdateSlot + 1) % m_history.size();
    Vec3 sum;
    for (Vec3 slot : m_history)
        sum = sum + slot;
    return sum * m_invCount;
}
