#include "app/sound/AudioSourceList.h"

#include "app/sound/SoundManager.h"
#include "engine/audio/Audio.h"

#include <algorithm>

Ref<AudioSource> AudioSourceList::GetAudioSource(int32_t hash) const
{
    const auto reserved = std::ranges::find(m_usedAudioSourceList, hash, &AudioSourceData::hashCode);
    return reserved == m_usedAudioSourceList.end() ? nullptr : reserved->audioSource;
}

Ref<AudioSource> AudioSourceList::AddAudioSource(int32_t hash)
{
    if (const Ref<AudioSource> reserved = GetAudioSource(hash))
        return reserved;
    const Ref<AudioSource> source = ChooseSource();
    std::erase_if(m_usedAudioSourceList, [&](const AudioSourceData& data) { return data.audioSource == source; });
    m_usedAudioSourceList.push_back({hash, source});
    return source;
}

Ref<AudioSource> AudioSourceList::ChooseSource()
{
    std::erase_if(m_audioSourcePoolList, [](const Ref<AudioSource>& source) { return !source; });
    std::erase_if(m_usedAudioSourceList, [](const AudioSourceData& data) { return !data.audioSource; });

    for (const Ref<AudioSource>& source : m_audioSourcePoolList)
        if (!source->IsPlaying())
            return source;
    if (m_audioSourcePoolList.size() >= AudioSourceMaxCount)
        return m_usedAudioSourceList.front().audioSource;

    const Ref<AudioSource> source = SoundManager::CreateSourceObject("AudioSource");
    source->volume = m_volume;
    m_audioSourcePoolList.push_back(source);
    return source;
}

void AudioSourceList::StopSound(int32_t hash)
{
    if (AudioSource* source = GetAudioSource(hash))
        source->Stop();
}
