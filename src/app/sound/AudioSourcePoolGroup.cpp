#include "app/sound/AudioSourcePoolGroup.h"

#include "app/sound/SoundManager.h"
#include "core/pool/UnscaledTimeParticle.h"
#include "core/time/Time.h"
#include "engine/audio/Audio.h"

static const bool s_resetsAudioSourcePools = OnReset([] { AudioSourcePoolGroup::instance()->Clear(); });

AudioSourcePoolGroup* AudioSourcePoolGroup::instance()
{
    static auto* group = new AudioSourcePoolGroup;
    return group;
}

ObjectPool<SceneObject>& AudioSourcePoolGroup::PoolOf(SettingType channel)
{
    const auto create = [channel] {
        SceneObject* object = SoundManager::CreateSourceObject(fmt::format("{}_AudioSource", NameOf(channel)))->object;
        object->SetActive(false);
        object->Add<ReturnToAudioSourcePool>();
        return object;
    };
    return m_objectPoolList.try_emplace(channel, allocCount, create).first->second;
}

Ref<AudioSource> AudioSourcePoolGroup::GetAudioSource(SettingType channel, float lifetime)
{
    std::vector<Ref<SceneObject>>& inUse = m_objectUsingList[channel];
    std::erase_if(inUse, [](const Ref<SceneObject>& object) { return !object; });

    Ref<SceneObject> object;
    if (inUse.size() >= threshold) {
        object = inUse.front();
        inUse.erase(inUse.begin());
    } else {
        object = PoolOf(channel).Pop();
    }
    if (!object)
        return nullptr;

    inUse.push_back(object);
    const Ref<AudioSource> source = object->Get<AudioSource>();
    object->Get<ReturnToAudioSourcePool>()->SetData(lifetime, channel, source);
    object->SetActive(true);
    return source;
}

void AudioSourcePoolGroup::ReturnAudioSource(SettingType channel, AudioSource* source)
{
    if (!source)
        return;
    SceneObject* object = source->object;
    object->SetActive(false);
    std::erase(m_objectUsingList[channel], object);

    // Nothing new may be made here, because this also runs while the sound manager is being destroyed.
    const auto pool = m_objectPoolList.find(channel);
    if (pool != m_objectPoolList.end())
        pool->second.Push(object);
    else
        Destroy(object);
}

void AudioSourcePoolGroup::Reset()
{
    for (const auto& [channel, inUse] : m_objectUsingList) {
        for (SceneObject* object : inUse) {
            if (!object)
                continue;
            AudioSource* source = object->Get<AudioSource>();
            source->Stop();
            source->clip = nullptr;
        }
    }
}

void AudioSourcePoolGroup::Clear()
{
    m_objectUsingList.clear();
    for (auto& [channel, pool] : m_objectPoolList)
        pool.DeallocateAll();
    m_objectPoolList.clear();
}

void ReturnToAudioSourcePool::SetData(float fTime, SettingType sType, AudioSource* aSource)
{
    m_fTime = fTime;
    m_settingType = sType;
    m_audioSource = aSource;
    m_elapsedTime = 0;
}

void ReturnToAudioSourcePool::Reset()
{
    m_elapsedTime = 0;
    m_isDirty = false;
    m_isUnscaledTime = object->FindBelow<UnscaledTimeParticle>(Which::All);
}

void ReturnToAudioSourcePool::OnEnabled()
{
    Reset();
    m_isDirty = true;
}

void ReturnToAudioSourcePool::OnFrame()
{
    // A low pitch stretches the sound.
    const float speed = m_audioSource ? std::min(m_audioSource->pitch, 1.0f) : 1;
    m_elapsedTime += speed * (m_isUnscaledTime ? Time::unscaledDeltaTime() : Time::deltaTime());
    if (m_fTime <= m_elapsedTime)
        Return();
}

void ReturnToAudioSourcePool::Return()
{
    if (!m_isDirty)
        return;
    Reset();
    AudioSourcePoolGroup::instance()->ReturnAudioSource(m_settingType, m_audioSource);
}
