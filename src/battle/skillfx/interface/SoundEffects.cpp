#include "battle/skillfx/interface/SoundEffects.h"

#include "app/sound/AudioSourcePoolGroup.h"
#include "app/sound/SoundManager.h"
#include "battle/combat/skills/Skill.h"
#include "battle/entities/actor/Actor.h"
#include "battle/entities/visuals/ShownEffects.h"
#include "core/ids/settings.h"
#include "core/math/FloatCompare.h"
#include "core/time/Time.h"
#include "engine/audio/Audio.h"
#include "engine/math/Random.h"

REGISTER(SkillEffectSound);
REGISTER(MusicDampingEffect);
REGISTER(SkillEffectVolumeControlBGM);
REGISTER(SkillEffectRandomSound);
REGISTER(SkillEffectStopBGM);

// A clip of a skill that the sound list doesn't name is an effect.
static SettingType ChannelOfSkillClip(const AudioClip& clip)
{
    return SoundManager::Instance()->FindSoundType(clip.name, SettingType::SE);
}

static Ref<AudioSource> PooledSourceFor(const AudioClip& clip)
{
    return AudioSourcePoolGroup::instance()->GetAudioSource(ChannelOfSkillClip(clip), clip.length);
}

void SkillEffectSound::Release()
{
    SkillEffectBase::Release();
    m_audioSource = nullptr;
    m_clip = nullptr;
}

void SkillEffectSound::StartEffect()
{
    if (isPlay || !m_clip || !Owner())
        return;
    isPlay = true;
    if (ShownEffects::IsShownAgain(*m_clip.Get(), ShownEffects::Kind::Start))
        return;

    // The sound starts at the end of the frame, because a step of the fight may allocate nothing. With a hash, the
    // manager gives it a source of its own.
    const SoundManager::SoundInfo sound{
        .m_clip = m_clip,
        .m_audioSource = m_audioSource,
        .m_volume = volume * Owner()->voices.volume(),
        .m_pitch = m_fPitch,
        .m_hashCode = InstanceId(),
        .m_settingType = SettingType::SE,
    };
    SoundManager::Instance()->SetStandbySoundInfo(m_clip->name, {.m_info = sound});
}

void SkillEffectSound::EndEffect()
{
    SkillEffectBase::EndEffect();
    isPlay = false;
}

// --- The music ---

void MusicDampingEffect::DampMusic(float factor, float seconds)
{
    if (SoundManager::Instance()->IsChangedVolume(SettingType::BGM))
        return;
    m_isChangeBgmVolume = true;
    m_isTimeOver = false;
    SoundManager::Instance()->ChangeVolume(SettingType::BGM, factor);

    // The battle's own callbacks are numbered and saved, so what depends on this client's music must stay out of them.
    m_timer = After(seconds, [this] {
        m_isTimeOver = true;
        ResetBgmVolume();
    });
}

void MusicDampingEffect::ResetBgmVolume()
{
    // A start that follows has a time of its own.
    m_timer.Stop();
    if (std::exchange(m_isChangeBgmVolume, false))
        SoundManager::Instance()->ResetVolumeFromLocalPrefs(SettingType::BGM);
}

void MusicDampingEffect::EndEffect()
{
    SkillEffectBase::EndEffect();
    ResetBgmVolume();
}

void SkillEffectVolumeControlBGM::Initialize(float animationFrame)
{
    m_fEndFrame = -1;
    SkillEffectBase::Initialize(animationFrame);
}

void SkillEffectStopBGM::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_fEndFrame = -1;
}

void SkillEffectStopBGM::StartEffect()
{
    SoundManager::Instance()->StopBGM();
}

// --- Random sounds ---

void SkillEffectRandomSound::OnCreated()
{
    SkillEffectBase::OnCreated();
    m_fEndFrame = -1;
}

void SkillEffectRandomSound::Release()
{
    SkillEffectBase::Release();
    clipDatalist.clear();
    voiceClipDatalist.clear();
    effectClipDatalist.clear();
}

void SkillEffectRandomSound::Reset()
{
    MusicDampingEffect::Reset();
    m_isPlay = false;
}

void SkillEffectRandomSound::SetData(Actor* actor, Skill* skill)
{
    SetOwner(actor);
    SetSkill(skill);

    // A pooled projectile plays its sound in each of its flights.
    m_isPlay = false;
}

// Unlike other effects, this one starts again in every pass of a looping skill if it loops, and only in the first if
// it doesn't.
void SkillEffectRandomSound::UpdateEffect(float time)
{
    if (IsDirty())
        return;
    const float previous = IsNewPass(time) ? -1 : m_timeline.previousTime;
    m_timeline.previousTime = time;

    const float start = StartNormalizedTime();
    const float end = EndNormalizedTime();
    const bool goesOn =
        CheckPlayLoopSound() && !m_isSkillStart() && (!isLastLoopSkill() || FloatCompare::LessThan(time, end));
    if (FloatCompare::LessOrEqualTo(start, time) && FloatCompare::LessThan(previous, start)) {
        if (!IsLoopSkill() || m_isLoop || m_isSkillStart())
            StartEffect();
    } else if ((FloatCompare::LessThan(start, time) && time < end) || goesOn) {
        UpdateEffect();
    } else if (FloatCompare::GreaterOrEqualTo(time, end)) {
        EndEffect();
    }
}

void SkillEffectRandomSound::StartEffect()
{
    if (m_isVolumeControlBGM && FloatCompare::GreaterThan(GetClipDuration(), 0))
        DampMusic(m_bgmVolume, GetClipDuration());
    Play();
}

void SkillEffectRandomSound::UpdateEffect()
{
    if (!CheckPlayLoopSound())
        return;
    const float period = FloatCompare::Equal(m_loopDelay, 0) ? GetClipDuration() : m_loopDelay;
    if (FloatCompare::GreaterThan(period, 0) &&
        FloatCompare::GreaterOrEqualTo(float(Time::time() - m_lastPlayTime), period)) {
        m_isPlay = false;
        Play();
    }
}

void SkillEffectRandomSound::EndEffect()
{
    MusicDampingEffect::EndEffect();
    m_isPlay = false;
    m_lastPlayTime = 0;
    if (CheckPlayLoopSound())
        SoundManager::Instance()->StopSound(InstanceId());
}

void SkillEffectRandomSound::Play()
{
    if (m_isPlay || CheckGroupVoiceSoundMute())
        return;
    m_isPlay = true;
    m_lastPlayTime = Time::time();

    // A frame that runs again may play the sound with another pooled copy of the effect, but with the same clip.
    const AudioClip* clip = FirstClip();
    if (ShownEffects::IsShownAgain(clip ? *clip : static_cast<const Object&>(*this), ShownEffects::Kind::Start))
        return;
    for (const std::vector<AudioData>* list : Lists())
        if (!list->empty())
            PlaySound(*list);
}

void SkillEffectRandomSound::PlaySound(const std::vector<AudioData>& list)
{
    const AudioData& chosen = list[Random::Show.Range(0, static_cast<int32_t>(list.size()))];
    if (!chosen.clip)
        return;
    SoundManager::SoundInfo sound{
        .m_clip = chosen.clip,
        .m_volume = chosen.volume * (Owner() ? Owner()->voices.volume() : 1),
        .m_pitch = m_fPitch,
        .m_settingType = SettingType::SE,
    };

    Skill* skill = GetSkill();
    const bool mustBeStoppable = skill && (CheckPlayLoopSound() || skill->IsFinishSkill() || skill->IsUltimateSkill());
    if (mustBeStoppable) {
        sound.m_hashCode = InstanceId();
        skill->AddSkillSoundHash(sound.m_hashCode);
    } else {
        sound.m_audioSource = PooledSourceFor(*chosen.clip);
    }
    SoundManager::Instance()->PlaySound(std::move(sound));
}

bool SkillEffectRandomSound::CheckGroupVoiceSoundMute() const
{
    if (!Owner() || !Owner()->voices.IsApplyGroupVoiceSoundMute || !GetSkill() || !GetSkill()->m_groupVoiceSoundMute)
        return false;
    for (const std::vector<AudioData>* list : Lists())
        for (const AudioData& entry : *list)
            if (entry.clip && ChannelOfSkillClip(*entry.clip) == SettingType::VOICE)
                return true;
    return false;
}

const AudioClip* SkillEffectRandomSound::FirstClip() const
{
    for (const std::vector<AudioData>* list : Lists())
        if (!list->empty() && list->front().clip)
            return list->front().clip;
    return nullptr;
}

float SkillEffectRandomSound::GetClipDuration() const
{
    const AudioClip* clip = FirstClip();
    return clip ? clip->length : 0;
}
