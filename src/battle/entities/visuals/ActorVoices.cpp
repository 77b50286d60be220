#include "battle/entities/visuals/ActorVoices.h"

#include "app/sound/SoundManager.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/visuals/ShownEffects.h"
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
const ActorVoices::AudioData* VoiceOfDraw(std::span<const ActorVoices::AudioData> voices, int32_t draw)
{
    for (size_t index = 0; index < voices.size(); ++index)
        if (draw < int32_t((index + 1) * (100 / voices.size())))
            return &voices[index];
    return nullptr;
}

bool WinsChance(const ActorVoices::AudioData& voice)
{
    return Random::Show.Range(0.0f, 10000.0f) <= voice.Rate;
}

// The voice starts at the end of the frame, because a step of the fight may allocate nothing.
void PlayVoiceClip(AudioClip* clip, AudioSource* source)
{
    SoundManager::Instance()->SetStandbySoundInfo(
        clip->name, {.m_info = {.m_clip = clip, .m_audioSource = source, .m_settingType = SettingType::VOICE}});
}
} // namespace

void ActorVoices::SetHitSound()
{
    using TableData::SoundGroupSettingTable;
    m_hitSoundList.clear();
    m_foundHitSounds.clear();
    const std::string& material = SoundRowOf(m_actor).materialType;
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

    // An earlier load that is still under way must add nothing to the new lists.
    m_voices = std::make_shared<Voices>();

    // A fighter may go to the bench at once, where its own routines end.
    SoundManager::Instance()->StartRoutine(SetVoices());
}

Routine ActorVoices::SetVoices()
{
    // The actor may be gone after any wait, so the table is read before the first.
    const std::weak_ptr<Voices> voices = m_voices;
    const std::pair<std::vector<AudioData> Voices::*, std::vector<GameData::ActorSoundData>> lists[] = {
        {&Voices::m_damageVoiceList, GetDamageVoiceDatas()},
        {&Voices::m_deadVoiceList, GetDeadVoiceDatas()},
        {&Voices::m_FloatStartVoiceList, GetFloatStartVoiceDatas()},
        {&Voices::m_KnockBackVoiceList, GetKnockBackVoiceDatas()},
        {&Voices::m_KnockDownVoiceList, GetKnockDownVoiceDatas()},
    };
    for (const auto& [list, rows] : lists)
        co_await LoadVoices(voices, list, rows);
}

Routine ActorVoices::LoadVoices(std::weak_ptr<Voices> voices, std::vector<AudioData> Voices::* list,
                                std::vector<GameData::ActorSoundData> rows)
{
    if (const auto loaded = voices.lock())
        ((*loaded).*list).clear();
    for (const GameData::ActorSoundData& row : rows) {
        if (row.Voice.empty())
            continue;
        const auto keep = [voices, list, rate = row.Rate](AudioClip* clip) {
            if (const auto loaded = voices.lock(); loaded && clip)
                ((*loaded).*list).push_back({clip, rate});
        };
        Routine load = SoundManager::LoadAudioClip(keep, row.Voice, false);
        co_await load;
    }
}

std::vector<GameData::ActorSoundData> ActorVoices::GetDamageVoiceDatas() const
{
    return SoundRowOf(m_actor).DamageVoices();
}

std::vector<GameData::ActorSoundData> ActorVoices::GetDeadVoiceDatas() const
{
    return SoundRowOf(m_actor).DeadVoices();
}

std::vector<GameData::ActorSoundData> ActorVoices::GetFloatStartVoiceDatas() const
{
    return SoundRowOf(m_actor).FloatStartVoices();
}

std::vector<GameData::ActorSoundData> ActorVoices::GetKnockBackVoiceDatas() const
{
    return SoundRowOf(m_actor).KnockBackVoices();
}

std::vector<GameData::ActorSoundData> ActorVoices::GetKnockDownVoiceDatas() const
{
    return SoundRowOf(m_actor).KnockDownVoices();
}

std::span<RandomClip* const> ActorVoices::GetHitSoundList(std::string_view groupName)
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

void ActorVoices::PlayHitSound(std::span<RandomClip* const> clips, bool isCritical, float vol)
{
    SoundManager::Instance()->PlayDamageSFX(clips, isCritical, vol);
}

std::span<const ActorVoices::AudioData> ActorVoices::GetReactionVoice(SkillImpactInfo_ReactionType reaction) const
{
    using enum ids::SkillImpactInfo_ReactionType;
    const auto orDamageVoices = [this](std::span<const AudioData> voices) {
        return voices.empty() ? std::span(m_voices->m_damageVoiceList) : voices;
    };
    switch (reaction) {
    case FloatRandom:
    case FloatType1:
    case FloatType2:
    case FloatType3: return orDamageVoices(m_voices->m_FloatStartVoiceList);
    case KnockBack: return orDamageVoices(m_voices->m_KnockBackVoiceList);
    case KnockDown: return orDamageVoices(m_voices->m_KnockDownVoiceList);
    default: return m_voices->m_damageVoiceList;
    }
}

void ActorVoices::PlayHitVoice(SkillImpactInfo_ReactionType reaction, bool enableMultiVoice)
{
    // Each blow decides once whether a voice is heard.
    if (ShownEffects::IsShownAgain(m_actor, ShownEffects::Kind::Voice))
        return;
    constexpr float LeastGap = 0.1f; // seconds
    const bool isTooSoon =
        m_lastHitVoiceTime <= LeastGap || (!enableMultiVoice && m_lastHitVoiceTime < m_hitVoiceLength);
    if (m_actor.IsDead() || m_actor.IsDefense() || isTooSoon)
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

void ActorVoices::PlayDeadVoice()
{
    const AudioData* voice = VoiceOfDraw(m_voices->m_deadVoiceList, Random::Show.Range(0, 100));
    if (!voice)
        return;
    m_lastHitVoiceTime = 0;
    if (WinsChance(*voice) && voice->Clip)
        PlayVoiceClip(voice->Clip, audioSource);
}

void ActorVoices::Release()
{
    m_foundHitSounds.clear();
    m_hitSoundList.clear();
    *m_voices = {};
}
