#include "engine/audio/Audio.h"

#include "engine/assets/AssetReaders.h"
#include "engine/assets/Media.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Reset.h"
#include "engine/base/Systems.h"
#include "engine/scene/RunningList.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

namespace engine {
REGISTER(AudioSource);
RUNNING_LIST(AudioSource);

Event<bool> AudioSource::deviceChanged;
static const bool s_resetsAudio = OnReset(
    [] {
        AudioSource::deviceChanged.Clear();
        Mixer::Silence();
    },
    true);

constexpr double Microsecond = 1e-6; // a clip is over as soon as less is missing

void AudioSource::Play(double delay)
{
    if (!IsRunning() || !clip)
        return;
    Mixer::End(m_main.voice);
    const double from = m_main.isRunning ? 0 : m_main.time; // SetTime may have told it before
    m_main = {.clip = clip, .time = from, .delay = delay, .isRunning = true};
    m_isPaused = false;
}

void AudioSource::PlayOnce(AudioClip* sound, float soundVolume)
{
    if (!IsRunning() || !sound)
        return;
    m_oneShots.push_back({.clip = sound, .volume = soundVolume, .isRunning = true});
    m_isPaused = false;
}

void AudioSource::Pause()
{
    m_isPaused = true;
}

void AudioSource::Resume()
{
    m_isPaused = false;
}

void AudioSource::Stop()
{
    Mixer::End(m_main.voice);
    for (const Sound& sound : m_oneShots)
        Mixer::End(sound.voice);
    m_main = {};
    m_oneShots.clear();
    m_isPaused = false;
}

bool AudioSource::IsPlaying() const
{
    return !m_isPaused && (m_main.isRunning || !m_oneShots.empty());
}

void AudioSource::SetTime(float seconds)
{
    m_main.time = std::clamp(seconds, 0.0f, clip ? clip->length : 0.0f);
    Mixer::Seek(m_main.voice, m_main.time);
}

void AudioSource::OnEnabled()
{
    if (playOnEnable)
        Play();
}

void AudioSource::OnDisabled()
{
    Stop();
}

void AudioSource::Advance(Sound& sound, double seconds, bool repeats)
{
    if (!sound.isRunning)
        return;
    const double late = seconds - sound.delay;
    sound.delay = std::max(0.0, -late);
    if (late <= 0)
        return;
    sound.time += late * std::max(pitch, 0.0f);

    // Only a device that plays moves the voice along and ends it. The next device would play what is past.
    if (!Mixer::IsPlaying())
        Mixer::Seek(sound.voice, sound.time);
    const double length = sound.clip ? sound.clip->length : 0;
    if (sound.time < length - Microsecond)
        return;
    sound.isRunning = repeats && length > 0;
    if (!sound.isRunning && !Mixer::IsPlaying())
        Mixer::End(sound.voice);
    sound.time = sound.isRunning ? std::fmod(std::max(sound.time, length), length) : 0;
}

void AdvanceSounds()
{
    for (AudioSource* source : internal::Running<AudioSource>()) {
        if (source->m_isPaused)
            continue;
        source->Advance(source->m_main, Clock::UnscaledDelta(), source->loop);
        for (AudioSource::Sound& sound : source->m_oneShots)
            source->Advance(sound, Clock::UnscaledDelta(), false);
        std::erase_if(source->m_oneShots, [](const AudioSource::Sound& sound) { return !sound.isRunning; });
    }
}

// A voice runs on by itself to the end of its clip: it may lie a little behind the time that the program counts.
void AudioSource::Hear(Sound& sound, bool repeats)
{
    if (!sound.isRunning || sound.delay > 0 || !sound.clip || !sound.clip->m_samples)
        return;
    const float heard = mute ? 0 : volume * sound.volume, speed = m_isPaused ? 0 : std::max(pitch, 0.0f);
    const Mixer::Sound now{.volume = heard, .pitch = speed, .loops = repeats};
    if (sound.voice)
        Mixer::Change(sound.voice, now);
    else
        sound.voice = Mixer::Start(sound.clip->m_samples, sound.time, now);
}

void HearSounds()
{
    if (!Mixer::IsOpen())
        return;
    for (AudioSource* source : internal::Running<AudioSource>()) {
        source->Hear(source->m_main, source->loop);
        for (AudioSource::Sound& sound : source->m_oneShots)
            source->Hear(sound, false);
    }
    Mixer::ReleaseEndedVoices();
}

void AudioSource::ResetDevice()
{
    Mixer::Close();
    if (Mixer::Open())
        deviceChanged.Raise(false);
}

struct WaveReader {
    static Asset* Read(std::string_view bytes, const std::string& path)
    {
        const bool isHeard = !Media::IsSkipped();
        const auto samples = isHeard ? AudioClip::Samples::Decode(bytes) : nullptr;
        const double seconds = samples ? samples->Seconds() : isHeard ? 0 : AudioClip::Samples::SecondsOf(bytes);
        if (seconds <= 0) {
            Log::Error("{} is no WAV file that can be read", path);
            return nullptr;
        }
        auto* clip = new AudioClip;
        clip->length = float(seconds);
        clip->m_samples = samples;
        return clip;
    }
};

static const bool s_readsAudio = internal::ReadsFile(".wav", WaveReader::Read);

// --- Nothing calls these yet ---

float AudioSource::Time() const
{
    return float(m_main.time);
}
} // namespace engine
