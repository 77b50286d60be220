#pragma once
#include "core/ids.h"
#include "core/ids/settings.h"
#include "core/pool/ObjectPool.h"
#include "engine/scene/Component.h"

#include <map>
#include <vector>

// Pools of audio sources, one for each channel. A source comes back by itself when its lifetime is over.
class AudioSourcePoolGroup {
public:
    static constexpr int16_t allocCount = 1;

    // With this many sources of a channel in use, the oldest is taken from its sound.
    static constexpr size_t threshold = 30;

    static AudioSourcePoolGroup* instance();

    // `lifetime` counts seconds of game time.
    Ref<AudioSource> GetAudioSource(SettingType channel, float lifetime);

    // Stops the source's sound. Null is ignored.
    void ReturnAudioSource(SettingType channel, AudioSource* source);

    // Silences the sources that are in use. They stay handed out.
    void Reset();

    // Destroys the free sources and forgets those in use.
    void Clear();

private:
    ObjectPool<SceneObject>& PoolOf(SettingType channel);

    std::map<SettingType, ObjectPool<SceneObject>> m_objectPoolList;

    // The oldest object of each channel stands first.
    std::map<SettingType, std::vector<Ref<SceneObject>>> m_objectUsingList;
};

// Gives a pooled audio source back when its time is over or its object is switched off.
class ReturnToAudioSourcePool : public Component {
public:
    // Also restarts the timer, so a source that is taken over gets the whole time of its new sound.
    void SetData(float fTime, SettingType sType, AudioSource* aSource);

    // Restarts the timer and clears the in-use mark.
    void Reset();

    // Does nothing unless the source is marked as in use.
    void Return();

    void OnEnabled() override;
    void OnFrame() override;

    void OnDisabled() override { Return(); }

private:
    float m_fTime = 0;       // seconds
    float m_elapsedTime = 0; // seconds
    SettingType m_settingType = SettingType::NONE;
    Ref<AudioSource> m_audioSource;

    // Marks the source as in use.
    bool m_isDirty = false;

    bool m_isUnscaledTime = false;
};
