#pragma once
#include "app/sound/RandomClip.h"
#include "battle/Fwd.h"
#include "engine/scene/Routine.h"

#include <memory>

// The sounds of an actor's struck body, and its voices.
class ActorVoices {
public:
    // One loaded voice.
    struct AudioData {
        Ref<AudioClip> Clip;
        float Rate = 0; // 10000 = always
    };

    explicit ActorVoices(const Actor& actor) : m_actor(actor) {}

    // Takes the hit sounds from the tables, and starts to load the voices. Without a `materialType` there are neither.
    void SetHitSound();

    Routine SetVoices();
    std::vector<GameData::ActorSoundData> GetDamageVoiceDatas() const;
    std::vector<GameData::ActorSoundData> GetDeadVoiceDatas() const;
    std::vector<GameData::ActorSoundData> GetFloatStartVoiceDatas() const;
    std::vector<GameData::ActorSoundData> GetKnockBackVoiceDatas() const;
    std::vector<GameData::ActorSoundData> GetKnockDownVoiceDatas() const;

    // The next call reuses the list.
    std::span<RandomClip* const> GetHitSoundList(std::string_view groupName);

    void PlayHitSound(std::span<RandomClip* const> clips, bool isCritical, float vol);

    // A reaction without voices of its own has those of damage.
    std::span<const AudioData> GetReactionVoice(SkillImpactInfo_ReactionType reaction) const;

    void PlayHitVoice(SkillImpactInfo_ReactionType reaction, bool enableMultiVoice);
    void PlayDeadVoice();

    void Advance(float seconds) { m_lastHitVoiceTime += seconds; }

    void Release();

    float volume() const { return m_volume; }

    void SetSoundVolume(float volume) { m_volume = volume; }

    // Nothing calls this yet.
    void SetApplyGroupVoiceSoundMute(bool mute) { IsApplyGroupVoiceSoundMute = mute; }

    // Silences the voices in skills that have `m_groupVoiceSoundMute`. Nothing sets this yet.
    bool IsApplyGroupVoiceSoundMute = false;

    // The voices come from here.
    Ref<AudioSource> audioSource;

private:
    struct Voices {
        std::vector<AudioData> m_damageVoiceList;
        std::vector<AudioData> m_FloatStartVoiceList;
        std::vector<AudioData> m_KnockBackVoiceList;
        std::vector<AudioData> m_KnockDownVoiceList;
        std::vector<AudioData> m_deadVoiceList;
    };

    static Routine LoadVoices(std::weak_ptr<Voices> voices, std::vector<AudioData> Voices::* list,
                              std::vector<GameData::ActorSoundData> rows);

    const Actor& m_actor;
    std::vector<RandomClip> m_hitSoundList;
    std::vector<RandomClip*> m_foundHitSounds;

    // The loading holds these weakly, because the actor may go meanwhile.
    std::shared_ptr<Voices> m_voices = std::make_shared<Voices>();

    float m_lastHitVoiceTime = 0; // seconds since the last voice
    float m_hitVoiceLength = 0;   // seconds
    float m_volume = 1;
};
