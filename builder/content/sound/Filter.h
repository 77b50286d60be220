#pragma once
#include "builder/content/sound/Wave.h"

#include <cmath>
#include <numbers>

namespace builder::sound {
// A state-variable filter, which is stable at any pitch below half the sample rate.
struct Filter {
    // `damping` is 2 without any resonance, and lets the filter ring as it nears 0.
    void Tune(float hz, float damping)
    {
        const float g = std::tan(std::numbers::pi_v<float> * hz / SampleRate);
        m_damping = damping;
        m_a1 = 1 / (1 + g * (g + damping));
        m_a2 = g * m_a1;
        m_a3 = g * m_a2;
    }

    // Lets pass what lies around the pitch.
    float Band(float sample)
    {
        Advance(sample);
        return m_band * m_damping;
    }

    // Lets pass what lies below the pitch.
    float Low(float sample)
    {
        Advance(sample);
        return m_low;
    }

private:
    void Advance(float sample)
    {
        const float difference = sample - m_second;
        m_band = m_a1 * m_first + m_a2 * difference;
        m_low = m_second + m_a2 * m_first + m_a3 * difference;
        m_first = 2 * m_band - m_first;
        m_second = 2 * m_low - m_second;
    }

    float m_damping = 2;
    float m_a1 = 0;
    float m_a2 = 0;
    float m_a3 = 0;
    float m_first = 0;
    float m_second = 0;
    float m_band = 0;
    float m_low = 0;
};

// White noise from -1 to 1, which is the same in every build.
struct Noise {
    float Next()
    {
        m_dice = m_dice * 1664525 + 1013904223;
        return static_cast<float>(static_cast<int32_t>(m_dice)) / 2147483648.0f;
    }

private:
    uint32_t m_dice = 1;
};
} // namespace builder::sound
