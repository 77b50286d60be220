#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {
struct AudioClip : Asset {
    float length = 0; // seconds
    struct Samples;

private:
    friend struct AudioSource;
    friend struct WaveReader;
    std::shared_ptr<const Samples> m_samples; // none: silent
};

struct AudioSource : Component {
    Ref<AudioClip> clip;
    float volume = 1, pitch = 1;
    bool loop = false, mute = false, playOnEnable = false;
    void Play(double delay = 0);                      // replaces what it plays
    void PlayOnce(AudioClip* clip, float volume = 1); // on top of what it plays
    void Pause();
    void Resume();
    void Stop();
    bool IsPlaying() const;
    float Time() const;
    void SetTime(float seconds);      // into the clip
    static Event<bool> deviceChanged; // true: another device, false: other settings
    static void ResetDevice();

    FIELDS_OF(AudioSource, Component, clip, volume, pitch, loop, mute, playOnEnable)

private:
    friend void AdvanceSounds();
    friend void HearSounds();

    // One sound that runs: the source's own clip, or one on top of it.
    struct Sound {
        Ref<AudioClip> clip;
        double time = 0, delay = 0; // into the clip; until it begins
        float volume = 1;
        bool isRunning = false;
        uint64_t voice = 0; // what makes it heard; 0: none yet
    };

    void OnEnabled() override;
    void OnDisabled() override;
    void Advance(Sound& sound, double seconds, bool repeats);
    void Hear(Sound& sound, bool repeats);
    Sound m_own;
    std::vector<Sound> m_onTop;
    bool m_isPaused = false;
};
} // namespace engine
