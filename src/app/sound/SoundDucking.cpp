#include "app/sound/SoundDucking.h"

#include "core/math/LerpExts.h"

#include <algorithm>

static float RampProgress(double elapsed, float length)
{
    return length > 0 ? std::clamp(static_cast<float>(elapsed / length), 0.0f, 1.0f) : 1;
}

void SoundDucking::SetStartTime(double start, float clipLength)
{
    m_volumeDownStartTime = start;
    m_volumeUpStartTime = start + clipLength - m_volumeUpTime;
}

// Where the ramps of a short clip overlap, the fall wins.
float SoundDucking::GetVolume(double time) const
{
    if (time <= m_volumeDownStartTime || IsEnd(time))
        return 1;

    float share = 0;
    if (time <= m_volumeDownStartTime + m_volumeDownTime) {
        const float progress = RampProgress(time - m_volumeDownStartTime, m_volumeDownTime);
        share = m_volumeDownCurve.keys.empty() ? 1 - SmoothStep(progress) : m_volumeDownCurve.Evaluate(progress);
    } else if (time >= m_volumeUpStartTime) {
        const float progress = RampProgress(time - m_volumeUpStartTime, m_volumeUpTime);
        share = m_volumeUpCurve.keys.empty() ? SmoothStep(progress) : m_volumeUpCurve.Evaluate(progress);
    }
    return m_volume + share * (1 - m_volume);
}
