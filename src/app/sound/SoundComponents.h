#pragma once
#include "app/messages/IHandleMessage.h"
#include "app/sound/SoundDucking.h"
#include "core/ids.h"
#include "core/ids/settings.h"
#include "engine/scene/Component.h"

// The components with which a template makes sound without any code.

// Plays one clip when it is created, when it is enabled or when it is told to.
class PlaySound : public Component {
public:
    // The sound starts at the end of the frame. Nothing plays while there is no sound manager.
    void Play();

    // Lets the next Play go on with a sound that was silenced at this second of the clip. With 0 it starts as usual.
    void StartNextAt(float seconds) { m_nextStart = seconds; }

    void OnCreated() override;
    void OnEnabled() override;

    Ref<AudioClip> m_audioClip;
    bool m_playOnAwake = true; // when it is created
    bool m_playOnEnable = false;

    // Plays on the object's own source, which falls silent with the object. When the object comes back less than 0.3 s
    // after the sound's start, the sound goes on.
    bool m_stopOnDisable = false;

    Ref<AudioSource> m_audioSource;
    float m_volume = 1; // 0 to 1, on top of the player's setting
    float m_pitch = 1;  // a factor on the clip's speed
    float m_delay = 0;  // seconds

    // Lets the clip play again less than 0.3 s after its last start.
    bool m_ignoreTime = false;

    // A sound that ducks the music never loops.
    bool m_isLoop = false;
    bool m_useDucking = false; // lowers the music while the sound plays, and for a moment after it

    float m_duckingVolume = SoundDucking::DefaultVolume;           // a factor on the music's volume
    float m_duckingVolumeDownTime = SoundDucking::DefaultDowntime; // seconds
    AnimationCurve m_duckingVolumeDownCurve;
    float m_duckingVolumeUpTime = SoundDucking::DefaultUptime; // seconds
    AnimationCurve m_duckingVolumeUpCurve;

    FIELDS_OF(PlaySound, Component, m_audioClip, m_playOnAwake, m_playOnEnable, m_stopOnDisable, m_audioSource,
              m_volume, m_pitch, m_delay, m_ignoreTime, m_isLoop, m_useDucking, m_duckingVolume,
              m_duckingVolumeDownTime, m_duckingVolumeDownCurve, m_duckingVolumeUpTime, m_duckingVolumeUpCurve)
    METHODS(PlaySound, Play)

private:
    Ref<AudioSource> OwnSource();

    // Goes on with a sound that its object has silenced by switching off, from this second of the clip.
    void ResumeCutSound(float place);

    std::optional<double> m_lastPlayTime;
    float m_nextStart = 0; // seconds
};

// Plays one of several sounds, chosen at random. No template has this component yet.
class RandomPlaySound : public Component {
public:
    void Play();
    void OnCreated() override;

    bool m_playOnAwake = true; // when it is created
    std::vector<Ref<PlaySound>> m_playSounds;

    FIELDS_OF(RandomPlaySound, Component, m_playOnAwake, m_playSounds)
    METHODS(RandomPlaySound, Play)
};

// Plays a clip, or else the sound at a path, whenever it is enabled. No template has this component yet.
class UISound : public Component {
public:
    void OnEnabled() override;

    Ref<AudioClip> m_clip;
    std::string m_path; // of a clip in the bundles

    FIELDS_OF(UISound, Component, m_clip, m_path)
};

// Holds a pooled source for as long as it lives, and pauses its sound together with the fight. No template has this
// component yet.
class SoundControlAudiosource : public Component, public IHandleMessage {
public:
    void Play();
    void GamePaused(bool pause);
    void HandleMessage(const Telegram& telegram) override;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    Ref<AudioClip> m_audioClip;

    FIELDS_OF(SoundControlAudiosource, Component, m_audioClip)
    METHODS(SoundControlAudiosource, Play)

private:
    Ref<AudioSource> m_audioSource;
    SettingType m_settings = SettingType::NONE;
    bool m_pausedSound = false;
};
