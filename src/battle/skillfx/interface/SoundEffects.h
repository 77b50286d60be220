#pragma once
#include "battle/skillfx/SkillEffectBase.h"

// The effects that play sounds or act on the music. What a rollback plays again is heard once.

// Plays one clip.
class SkillEffectSound : public SkillEffectBase, public IMementoExeclude {
public:
    SkillBehaviour type() const override { return SkillBehaviour::Sound; }

    bool IsOneShot() const override { return true; }

    void Release() override;
    void StartEffect() override;
    void EndEffect() override;

    void Stop() { EndEffect(); }

    // Without a source of its own, the effect takes one from the pool.
    Ref<AudioSource> m_audioSource;

    Ref<AudioClip> m_clip;
    float volume = 1;   // 0 to 1
    float m_fPitch = 1; // a factor on pitch and speed

    FIELDS_OF(SkillEffectSound, SkillEffectBase, m_audioSource, m_clip, volume, m_fPitch)

private:
    bool isPlay = false;
};

// Lowers the music for a while. When another effect has lowered it already, this one leaves it alone.
class MusicDampingEffect : public SkillEffectBase, public IMementoExeclude {
public:
    // Music that is loud again stays so when a rollback takes back the end of the skill.
    bool IsOneShot() const override { return m_isTimeOver; }

    void EndEffect() override;

    void OnDestroyed() override { ResetBgmVolume(); }

    FIELDS_OF(MusicDampingEffect, SkillEffectBase)

protected:
    void DampMusic(float factor, float seconds);

private:
    void ResetBgmVolume();

    RoutineHandle m_timer;
    bool m_isChangeBgmVolume = false;
    bool m_isTimeOver = false;
};

class SkillEffectVolumeControlBGM : public MusicDampingEffect {
public:
    // The effect lasts to the skill's end, whatever its end frame.
    void Initialize(float animationFrame) override;

    void StartEffect() override { DampMusic(m_volume, m_duration); }

    float m_volume = 0;   // a factor on the music's volume
    float m_duration = 0; // seconds

    FIELDS_OF(SkillEffectVolumeControlBGM, MusicDampingEffect, m_volume, m_duration)
};

// Plays one clip from each of three lists, chosen at random. It lasts to the skill's end. When both the skill and the
// effect loop, it plays again and again, and its sounds stop with it.
class SkillEffectRandomSound : public MusicDampingEffect {
public:
    struct AudioData {
        Ref<AudioClip> clip;
        float volume = 1; // 0 to 1
        FIELDS(AudioData, clip, volume)
    };

    SkillBehaviour type() const override { return SkillBehaviour::Sound; }

    bool IsOneShot() const override { return true; }

    void OnCreated() override;
    void Release() override;
    void Reset() override;
    void UpdateEffect(float animationTime) override;
    void StartEffect() override;
    void UpdateEffect() override;
    void EndEffect() override;

    // For an effect on a projectile, which has neither above it.
    void SetData(Actor* actor, Skill* skill);

    // Does nothing when the effect has played and is not yet due again.
    void Play();

    // The length of the first clip, in seconds.
    float GetClipDuration() const;

    float m_fPitch = 1; // a factor on pitch and speed
    std::vector<AudioData> clipDatalist;
    std::vector<AudioData> voiceClipDatalist;
    std::vector<AudioData> effectClipDatalist;

    // The seconds from one play to the next in a loop. 0 means the first clip's length.
    float m_loopDelay = 0;

    // Lowers the music by the factor `m_bgmVolume` for the first clip's length.
    bool m_isVolumeControlBGM = false;
    float m_bgmVolume = 0;

    FIELDS_OF(SkillEffectRandomSound, MusicDampingEffect, m_fPitch, clipDatalist, voiceClipDatalist, effectClipDatalist,
              m_loopDelay, m_isVolumeControlBGM, m_bgmVolume)

private:
    std::array<const std::vector<AudioData>*, 3> Lists() const
    {
        return {&clipDatalist, &voiceClipDatalist, &effectClipDatalist};
    }

    const AudioClip* FirstClip() const;

    bool CheckPlayLoopSound() const { return m_isLoop && IsLoopSkill(); }

    bool CheckGroupVoiceSoundMute() const;
    void PlaySound(const std::vector<AudioData>& list);

    bool m_isPlay = false;
    double m_lastPlayTime = 0;
};

// Stops the music, and doesn't start it again.
class SkillEffectStopBGM : public SkillEffectBase, public IMementoExeclude {
public:
    bool IsOneShot() const override { return true; }

    void OnCreated() override;
    void StartEffect() override;

    FIELDS_OF(SkillEffectStopBGM, SkillEffectBase)
};
