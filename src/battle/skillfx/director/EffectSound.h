#pragma once
#include "battle/skillfx/interface/SoundEffects.h"

// Plays one of its clips, chosen at random, whenever it is enabled.
class EffectSound : public Component {
public:
    using AudioData = SkillEffectRandomSound::AudioData;

    void OnCreated() override;

    void OnEnabled() override { PlaySound(clipData, dependency); }

    void PlaySound(std::span<const AudioData> clips, bool onOwnSource);

    std::vector<AudioData> clipData;
    float m_delay = 0;  // seconds
    float m_fPitch = 1; // a factor on pitch and speed

    // The sound plays on this object's own source, and so ends with the object.
    bool dependency = false;

    FIELDS_OF(EffectSound, Component, clipData, m_delay, m_fPitch, dependency)

private:
    Ref<AudioSource> m_audioSource;
};
