#pragma once
#include "engine/base/Object.h"

#include <vector>

// Audio sources that are reserved by a hash, so that a long effect can be stopped by it.
// When all are playing, a new hash takes over the source of the oldest reservation.
class AudioSourceList {
public:
    static constexpr size_t AudioSourceMaxCount = 10;

    // Sets the volume with which new sources start.
    void Initialize(float volume) { m_volume = volume; }

    // Answers the source that is reserved for the hash, and reserves one if there is none.
    Ref<AudioSource> AddAudioSource(int32_t hash);

    // Null when nothing is reserved for the hash.
    Ref<AudioSource> GetAudioSource(int32_t hash) const;

    void StopSound(int32_t hash);

private:
    struct AudioSourceData {
        int32_t hashCode = 0;
        Ref<AudioSource> audioSource;
    };

    Ref<AudioSource> ChooseSource();

    float m_volume = 1;
    std::vector<Ref<AudioSource>> m_audioSourcePoolList;

    // The oldest reservation stands first.
    std::vector<AudioSourceData> m_usedAudioSourceList;
};
