#include "app/sound/SoundComponents.h"

#include "app/messages/TelegramCenter.h"
#include "app/sound/AudioSourcePoolGroup.h"
#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "core/time/Time.h"
#include "engine/audio/Audio.h"
#include "engine/math/Random.h"

REGISTER(PlaySound);
REGISTER(RandomPlaySound);
REGISTER(UISound);
REGISTER(SoundControlAudiosource);

void PlaySound::OnCreated()
{
    if (m_playOnAwake)
        Play();
}

void PlaySound::OnEnabled()
{
    if (m_playOnEnable)
        Play();
}

Ref<AudioSource> PlaySound::OwnSource()
{
    if (!m_audioSource)
        m_audioSource = object->GetOrAdd<AudioSource>();
    m_audioSource->playOnEnable = false;
    m_audioSource->clip = m_audioClip;
    return m_audioSource;
}

void PlaySound::Play()
{
    constexpr double ShortestRepeat = 0.3; // seconds
    if (!SoundManager::IsInstantiated() || !m_audioClip)
        return;
    if (const float place = std::exchange(m_nextStart, 0.0f); place > 0)
        return ResumeCutSound(place);
    const double sinceLastPlay = m_lastPlayTime ? std::max(Time::time() - *m_lastPlayTime, 0.0) : ShortestRepeat;
    if (!m_ignoreTime && sinceLastPlay < ShortestRepeat)
        return ResumeCutSound(static_cast<float>(sinceLastPlay));

    SoundManager* sound = SoundManager::Instance();
    const SettingType channel = sound->FindSoundType(m_audioClip->name, SettingType::NONE);
    const bool loop = m_isLoop && !m_useDucking;
    const Ref<AudioSource> source =
        loop || m_stopOnDisable
            ? OwnSource()
            : AudioSourcePoolGroup::instance()->GetAudioSource(channel, m_audioClip->length + m_delay);

    std::optional<SoundDucking> ducking;
    if (m_useDucking)
        ducking = SoundDucking{m_duckingVolume, m_duckingVolumeDownTime, m_duckingVolumeUpTime,
                               m_duckingVolumeDownCurve, m_duckingVolumeUpCurve};
    sound->PlayUISound(m_audioClip, source, m_volume, m_pitch, m_delay, loop, std::move(ducking));
    m_lastPlayTime = Time::time();
}

// A rollback puts an effect away and shows it anew at once, which must not be heard.
void PlaySound::ResumeCutSound(float place)
{
    const float length = m_audioClip->length;
    const bool loop = m_isLoop && !m_useDucking;
    const bool isCut = loop || (m_stopOnDisable && place < length);
    if (!isCut || m_delay > 0 || OwnSource()->IsPlaying())
        return;
    const SoundManager::SoundInfo rest{
        .m_clip = m_audioClip,
        .m_audioSource = m_audioSource,
        .m_volume = m_volume,
        .m_pitch = m_pitch,
        .m_loop = loop,
        .m_startTime = loop ? std::fmod(place, length) : place,
        .m_settingType = SettingType::SE,
    };
    SoundManager::Instance()->SetStandbySoundInfo(m_audioClip->name, {.m_info = rest});
}

void RandomPlaySound::OnCreated()
{
    if (m_playOnAwake)
        Play();
}

void RandomPlaySound::Play()
{
    if (!SoundManager::IsInstantiated())
        return;
    std::erase_if(m_playSounds, [](const Ref<PlaySound>& sound) { return !sound; });
    if (!m_playSounds.empty())
        m_playSounds[Random::Show.Range(0, static_cast<int32_t>(m_playSounds.size()))]->Play();
}

void UISound::OnEnabled()
{
    if (m_clip)
        SoundManager::Instance()->PlaySound({.m_clip = m_clip});
    else
        SoundManager::Instance()->PlaySound(m_path);
}

void SoundControlAudiosource::OnCreated()
{
    if (m_audioClip)
        m_settings = SoundManager::Instance()->FindSoundType(m_audioClip->name, SettingType::NONE);
    m_audioSource = AudioSourcePoolGroup::instance()->GetAudioSource(m_settings, std::numeric_limits<float>::max());
}

void SoundControlAudiosource::OnDestroyed()
{
    AudioSourcePoolGroup::instance()->ReturnAudioSource(m_settings, m_audioSource);
}

void SoundControlAudiosource::OnEnabled()
{
    TelegramCenter::Instance()->AddObserver(this, TelegramMessage::UI::UIChange_InGamePause);
}

void SoundControlAudiosource::OnDisabled()
{
    TelegramCenter::Instance()->RemoveObserver(this);
}

void SoundControlAudiosource::HandleMessage(const Telegram& telegram)
{
    if (telegram.message == TelegramMessage::UI::UIChange_InGamePause)
        GamePaused(telegram.dataBool);
}

void SoundControlAudiosource::GamePaused(bool pause)
{
    if (!m_audioSource)
        return;
    if (pause && m_audioSource->IsPlaying()) {
        m_audioSource->Pause();
        m_pausedSound = true;
    } else if (!pause && std::exchange(m_pausedSound, false)) {
        m_audioSource->Resume();
    }
}

void SoundControlAudiosource::Play()
{
    SoundManager::Instance()->PlaySound({.m_clip = m_audioClip, .m_audioSource = m_audioSource});
}
