#pragma once
#include "engine/base/Event.h"
#include "engine/scene/Component.h"

namespace engine {
// A sound that an AudioSource can play. Only clips from WAV files are heard; any other clip is silence of its length.
struct AudioClip : Asset {
    float length = 0; // seconds

    // The decoded sound, which Mixer.h defines.
    struct Samples;

private:
    friend struct AudioSource;
    friend struct WaveReader;

    // Null in a silent clip.
    std::shared_ptr<const Samples> m_samples;
};

// Plays one main clip, and any number of one-shot sounds on top of it.
// A clip plays for its length divided by `pitch`, in unscaled time, whether or not there is an audio device.
// Switching off the source or its object stops all its sounds.
struct AudioSource : Component {
    // The main clip. A change takes effect with the next Play.
    Ref<AudioClip> clip;

    // The volume, the pitch and `mute` also apply to sounds that are already playing, one-shots included.
    float volume = 1;
    float pitch = 1;

    // Only the main clip loops.
    bool loop = false;

    bool mute = false;
    bool playOnEnable = false;

    // Starts `clip` after `delay` seconds, in place of the main clip that is playing, and ends a pause.
    // Does nothing when there is no clip or the source is not running.
    void Play(double delay = 0);

    // Plays a one-shot sound on top of the others, and ends a pause. Its volume is multiplied by the source's.
    // Does nothing when the clip is null or the source is not running.
    void PlayOnce(AudioClip* clip, float volume = 1);

    // Pause, Resume and Stop act on the one-shots too. Stop also rewinds.
    void Pause();
    void Resume();
    void Stop();

    // True while the main clip plays or waits for its delay, or a one-shot plays. False during a pause.
    bool IsPlaying() const;

    // The position in the main clip, in seconds. It goes back to 0 when the clip ends. Nothing calls this yet.
    float Time() const;

    // Seeks within the main clip, clamped to its length. On a stopped source, the next Play starts from there.
    void SetTime(float seconds);

    // Raised with true when the open device has vanished, and with false when ResetDevice has opened one.
    static Event<bool> deviceChanged;

    // Closes and reopens the audio device. Sounds that are playing go on.
    static void ResetDevice();

    FIELDS_OF(AudioSource, Component, clip, volume, pitch, loop, mute, playOnEnable)

private:
    friend void AdvanceSounds();
    friend void HearSounds();

    // The playback of the main clip or of a one-shot.
    struct Sound {
        Ref<AudioClip> clip;

        // The position in the clip, in seconds.
        double time = 0;

        // The seconds that are left until the sound begins.
        double delay = 0;

        float volume = 1;
        bool isRunning = false;

        // The mixer's voice for this sound, or 0 while it has none.
        uint64_t voice = 0;
    };

    void OnEnabled() override;
    void OnDisabled() override;
    void Advance(Sound& sound, double seconds, bool repeats);

    // Starts the sound's voice in the mixer, or updates its volume and pitch.
    void Hear(Sound& sound, bool repeats);

    Sound m_main;
    std::vector<Sound> m_oneShots;
    bool m_isPaused = false;
};
} // namespace engine
