#include "battle/skillfx/cutscene/items/SimpleSoundItem.h"

#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "core/time/Time.h"
#include "engine/audio/Audio.h"

REGISTER(SimpleSoundItem);

AudioSource* SimpleSoundItem::Source() const
{
    return object->Get<AudioSource>();
}

float SimpleSoundItem::BaseVolume() const
{
    return (SoundManager::IsInstantiated() ? SoundManager::Instance()->GetVolume(m_settingType) : 1) * m_volume;
}

float SimpleSoundItem::CurveAt(float position) const
{
    return m_volumeCurve.Evaluate(duration == 0 ? 0 : std::clamp(position / duration, 0.0f, 1.0f));
}

void SimpleSoundItem::Initialize()
{
    m_onVolumeRoutine = false;
    AudioSource* source = Source();
    if (!source)
        return;
    if (source->clip && SoundManager::IsInstantiated())
        m_settingType = SoundManager::Instance()->FindSoundType(source->clip->name, SettingType::NONE);
    StopRoutines();
    Silence();
    source->playOnEnable = false;
    source->volume = BaseVolume();
    if (m_settingType != SettingType::BGM)
        duration = source->clip ? source->clip->length : 0;
}

void SimpleSoundItem::UpdateTime(float time, float)
{
    if (!IsInPlayingLayer(*this, m_applyLayer))
        return;
    if (time < std::exchange(m_previuseTime, time))
        m_isPreviuseFrame = true;

    AudioSource* source = Source();
    if (!source || !source->clip)
        return;
    source->mute = false;
    const float length = source->clip->length;
    const float position = inTime + std::clamp(time, 0.0f, length);
    if (length - position <= 0.0001f)
        return;

    if (!source->loop)
        source->volume = BaseVolume() * CurveAt(position);
    else if (m_settingType != SettingType::BGM && !m_onVolumeRoutine)
        StartRoutine(FollowVolumeCurve(position));
    if (Owner()->state == Cutscene::State::Scrubbing)
        source->SetTime(position);

    if (m_alreadyPlay && !m_isPreviuseFrame)
        return;
    if (m_settingType == SettingType::BGM)
        StartMusic(*source);
    else
        StartSound(*source, position);
}

void SimpleSoundItem::StartMusic(AudioSource& source)
{
    if (!SoundManager::IsInstantiated()) {
        if (!source.IsPlaying())
            source.Play();
        return;
    }
    SoundManager* sound = SoundManager::Instance();
    if (sound->audioBGM()->IsPlaying() && sound->audioBGM()->clip == source.clip)
        return;
    sound->PlayBGM(source.clip, source.loop, false, true);
    m_alreadyPlay = true;
}

void SimpleSoundItem::StartSound(AudioSource& source, float position)
{
    if (source.IsPlaying())
        return;
    m_alreadyPlay = true;
    if (!SoundManager::IsInstantiated()) {
        source.SetTime(position);
        source.Play();
        return;
    }
    SoundManager::Instance()->PlaySound({
        .m_clip = source.clip,
        .m_audioSource = m_continueSound ? nullptr : &source,
        .m_volume = m_volume,
        .m_loop = source.loop,
        .m_startTime = position,
        .m_ducking = m_useDucking ? std::optional(m_ducking) : std::nullopt,
    });
}

Routine SimpleSoundItem::FollowVolumeCurve(float position)
{
    m_onVolumeRoutine = true;
    const float baseVolume = BaseVolume();
    for (Ref<AudioSource> source = Source(); source && source->clip && source->IsPlaying();) {
        const float length = source->clip->length;
        source->volume = baseVolume * CurveAt(length > 0 ? std::fmod(position, length) : 0);
        co_await NextFrame();
        position += Time::unscaledDeltaTime();
    }
    m_onVolumeRoutine = false;
}

void SimpleSoundItem::Stop()
{
    const AudioSource* source = Source();
    if (!m_forceBreak && (!source || source->loop))
        return;
    StopRoutines();
    m_onVolumeRoutine = false;
    Silence();
}

void SimpleSoundItem::Terminate()
{
    Silence();
}

void SimpleSoundItem::Silence()
{
    if (AudioSource* source = Source())
        source->Stop();
    m_alreadyPlay = false;
    m_isPreviuseFrame = false;
    m_previuseTime = 0;
}
