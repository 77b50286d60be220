#include "battle/skillfx/director/EffectSound.h"

#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "engine/audio/Audio.h"
#include "engine/math/Random.h"

REGISTER(EffectSound);

void EffectSound::OnCreated()
{
    m_audioSource = object->Add<AudioSource>();
}

void EffectSound::PlaySound(std::span<const AudioData> clips, bool onOwnSource)
{
    if (clips.empty())
        return;
    const AudioData& chosen = clips[Random::Show.Range(0, static_cast<int32_t>(clips.size()))];
    SoundManager::SoundInfo sound{
        .m_clip = chosen.clip,
        .m_volume = chosen.volume,
        .m_pitch = m_fPitch,
        .m_delay = m_delay,
        .m_settingType = SettingType::SE,
    };
    if (onOwnSource) {
        sound.m_volume *= SoundManager::Instance()->GetVolume(SettingType::SE);
        if (!chosen.clip || sound.m_volume <= 0)
            return;
        m_audioSource->Stop();
        sound.m_audioSource = m_audioSource;
        sound.m_loop = m_audioSource->loop;
    }
    SoundManager::Instance()->PlaySound(std::move(sound));
}
