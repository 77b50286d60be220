#pragma once
#include "engine/math/Curve.h"

// Lowers the music for one sound: it falls at the start, and has risen again at the end. The SoundManager adds some
// time to the sound's own length.
struct SoundDucking {
    static constexpr float DefaultVolume = 0.5f;
    static constexpr float DefaultDowntime = 0.2f;
    static constexpr float DefaultUptime = 0.2f;

    // The factor on the music's volume between the fall and the rise.
    float m_volume = DefaultVolume;

    float m_volumeDownTime = DefaultDowntime; // seconds
    float m_volumeUpTime = DefaultUptime;     // seconds

    // The curves go over 0 to 1; their value 1 is the full volume. A curve without keys eases in and out.
    AnimationCurve m_volumeDownCurve;
    AnimationCurve m_volumeUpCurve;

    // These count in unscaled game time.
    double m_volumeDownStartTime = 0;
    double m_volumeUpStartTime = 0;

    void SetStartTime(double start, float clipLength);

    // The factor on the music's volume at that time.
    float GetVolume(double time) const;

    bool IsEnd(double time) const { return time >= m_volumeUpStartTime + m_volumeUpTime; }

    FIELDS(SoundDucking, m_volume, m_volumeDownTime, m_volumeUpTime, m_volumeDownCurve, m_volumeUpCurve,
           m_volumeDownStartTime, m_volumeUpStartTime)
};
