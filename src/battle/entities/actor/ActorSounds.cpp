// The sounds of a struck body, and the actor's voices.
#include "app/sound/SoundManager.h"
#include "battle/entities/actor/Actor.h"
#include "core/ids/battle.h"
#include "core/ids/settings.h"
#include "core/text/StringExts.h"
#include "data/model/fighters/ActorSoundData.h"
#include "data/model/fighters/CharacterCard.h"
#include "data/tables/fighters/CharacterProto.h"
#include "data/tables/system/SoundGroupSettingTable.h"
#include "engine/audio/Audio.h"
#include "engine/math/Random.h"

namespace {
const CharacterProto& SoundRowOf(const Actor& actor)
{
    static const CharacterProto none;
    const CharacterData::Character* card = actor.CharacterData();
    return card && card->CharacterTableData ? *card->CharacterTableData : none;
}

// Each voice has an equal, whole share of 100. A draw beyond the last share picks none.
const Actor::AudioData* VoiceOfDraw(std::span<const Actor::AudioData> voices, int32_t draw)
{
    for (size_t index = 0; index < voices.size(); ++index)
        if (draw < int32_t((index + 1) * (100 / voices.size())))
            return &voices[index];
    return nullptr;
}

bool WinsChance(const Actor::AudioData& voice)
{
    return Random::Show.Range(0.0f, 10000.0f) <= voice.Rate;
}

void PlayVoiceClip(AudioClip* clip, AudioSource* source)
{
    SoundManager::Instance()->PlaySound(
        SoundManager::SoundInfo{.m_clip = clip, .m_audioSource = source, .m_settingType = SettingType::VOICE});
}
} // namespace

void Actor::SetHitSound()
{
    using TableData::SoundGroupSettingTable;
    m_hitSoundList.clear();
    m_foundHitSounds.clear();
    const std::string& material = SoundRowOf(*this).materialType;
    if (material.empty())
        return;
    for (const auto& rows :
         {SoundGroupSettingTable::ListByMaterialType(material), SoundGroupSettingTable::GetDefaultList()})
        for (const auto* row : rows)
            m_hitSoundList.push_back({.FullPath = row->soundResourcePath,
                                      .CriticalFullPath = row->criSoundResourcePath,
                                      .SoundGroupName = row->soundGroupNumString,
                                      .MaterialType = row->materialType});
    m_foundHitSounds.reserve(m_hitSoundList.size());

    // A fighter may go to the bench at once, where its own routines end.
    SoundManager::Instance()->StartRoutine(SetVoices());
}

Routine Actor::SetVoices()
{
    // The actor may be gone after any wait, so the table is read before the first.
    const Ref<Actor> self = this;
    const std::pair<VoiceList, std::vector<GameData::ActorSoundData>> lists[] = {
        {&Actor::m_damageVoiceList, GetDamageVoiceDatas()},
        {&Actor::m_deadVoiceList, GetDeadVoiceDatas()},
        {&Actor::m_FloatStartVoiceList, GetFloatStartVoiceDatas()},
        {&Actor::m_KnockBackVoiceList, GetKnockBackVoiceDatas()},
        {&Actor::m_KnockDownVoiceList, GetKnockDownVoiceDatas()},
    };
    for (const auto& [voices, rows] : lists)
        co_await LoadVoices(self, voices, rows);
}

Routine Actor::LoadVoices(Ref<Actor> self, VoiceList voices, std::vector<GameData::ActorSoundData> rows)
{
    if (self)
        (self->*voices).clear();
    for (const GameData::ActorSoundData& row : rows) {
        if (row.Voice.empty())
            continue;
        const auto keep = [self, voices, rate = row.Rate](AudioClip* clip) {
            if (self && clip)
                (self->*voices).push_back({clip, rate});
        };
        Routine load = SoundManager::LoadAudioClip(keep, row.Voice, false);
        co_await load;
    }
}

std::vector<GameData::ActorSoundData> Actor::GetDamageVoiceDatas() const
{
    return SoundRowOf(*this).DamageVoices();
}

std::vector<GameData::ActorSoundData> Actor::GetDeadVoiceDatas() const
{
    return SoundRowOf(*this).DeadVoices();
}

std::vector<GameData::ActorSoundData> Actor::GetFloatStartVoiceDatas() const
{
    return SoundRowOf(*this).FloatStartVoices();
}

std::vector<GameData::ActorSoundData> Actor::GetKnockBackVoiceDatas() const
{
    return SoundRowOf(*this).KnockBackVoices();
}

std::vector<GameData::ActorSoundData> Actor::GetKnockDownVoiceDatas() const
{
    return SoundRowOf(*this).KnockDownVoices();
}

std::span<RandomClip* const> Actor::GetHitSoundList(std::string_view groupName)
{
    m_foundHitSounds.clear();
    for (RandomClip& clip : m_hitSoundList)
        if (!clip.MaterialType.empty() && StringExts::EqualsIgnoreCase(clip.SoundGroupName, groupName))
            m_foundHitSounds.push_back(&clip);
    if (!m_foundHitSounds.empty())
        return m_foundHitSounds;
    for (RandomClip& clip : m_hitSoundList)
        if (clip.MaterialType.empty() && clip.SoundGroupName == groupName)
            m_foundHitSounds.push_back(&clip);
    return m_foundHitSounds;
}

void Actor::PlayHitSound(std::span<RandomClip* const> clips, bool isCritical, float vol)
{
    SoundManager::Instance()->PlayDamageSFX(clips, isCritical, vol);
}

std::span<const Actor::AudioData> Actor::GetReactionVoice(SkillImpactInfo_ReactionType reaction) const
{
    using enum ids::SkillImpactInfo_ReactionType;
    const auto orDamageVoices = [this](std::span<const AudioData> voices) {
        return voices.empty() ? std::span(m_damageVoiceList) : voices;
    };
    switch (reaction) {
    case FloatRandom:
    case FloatType1:
    case FloatType2:
    case FloatType3: return orDamageVoices(m_FloatStartVoiceList);
    case KnockBack: return orDamageVoices(m_KnockBackVoiceList);
    case KnockDown: return orDamageVoices(m_KnockDownVoiceList);
    default: return m_damageVoiceList;
    }
}

void Actor::PlayHitVoice(SkillImpactInfo_ReactionType reaction, bool enableMultiVoice)
{
    constexpr float LeastGap = 0.1f; // seconds
    const bool isTooSoon =
        m_lastHitVoiceTime <= LeastGap || (!enableMultiVoice && m_lastHitVoiceTime < m_hitVoiceLength);
    if (IsDead() || IsDefense() || isTooSoon)
        return;

    // Unlike the dead voice's, this draw counts the upper end of a share in.
    const AudioData* voice = VoiceOfDraw(GetReactionVoice(reaction), Random::Show.Range(0, 100) - 1);
    if (!voice || !WinsChance(*voice))
        return;
    m_lastHitVoiceTime = 0;
    if (!voice->Clip)
        return;
    m_hitVoiceLength = voice->Clip->length;
    PlayVoiceClip(voice->Clip, audioSource);
}

void Actor::PlayDeadVoice()
{
    const AudioData* voice = VoiceOfDraw(m_deadVoiceList, Random::Show.Range(0, 100));
    if (!voice)
        return;
    m_lastHitVoiceTime = 0;
    if (WinsChance(*voice) && voice->Clip)
        PlayVoiceClip(voice->Clip, audioSource);
}
