#include "app/sound/SoundManager.h"

#include "app/messages/MessageDispatcher.h"
#include "app/settings/OptionManager.h"
#include "app/sound/AudioSourcePoolGroup.h"
#include "assets/AssetBundleManager.h"
#include "core/ids/settings.h"
#include "core/io/PathUtil.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "core/text/ToolsTexts.h"
#include "core/time/Time.h"
#include "data/tables/system/UiSoundTable.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/base/Strings.h"
#include "engine/math/Random.h"

#include <algorithm>

#include <nlohmann/json.hpp>

static const bool s_resetsSoundReadiness = OnReset(
    [] {
        SoundManager::ReadyForPlayBGM = false;
        SoundManager::ReadyForUISound = false;
    },
    true);

static constexpr std::array SoundChannels{SettingType::BGM, SettingType::SE, SettingType::VOICE};

// The channel's place in SoundChannels, or that array's size.
static size_t PlaceOfChannel(SettingType channel)
{
    return std::ranges::find(SoundChannels, channel) - SoundChannels.begin();
}

static float OptionVolume(SettingType channel)
{
    return OptionManager::Instance()->GetValue(channel);
}

void SoundManager::OnStarted()
{
    AudioSource::deviceChanged.Add(this, [this](bool isNewDevice) { OnAudioDeviceChanged(isNewDevice); });
    LoadVolumeFromLocalPrefs();
    InitializeAudioSourceList_SE();
}

void SoundManager::OnAudioDeviceChanged(bool isNewDevice)
{
    if (isNewDevice)
        AudioSource::ResetDevice();
    if (m_currentBgmFullPath.empty())
        return;
    audioBGM()->Resume();
    if (!audioBGM()->IsPlaying())
        audioBGM()->Play();
}

// --- Sources and volumes ---

Ref<AudioSource> SoundManager::CreateSourceObject(std::string name)
{
    return SceneObject::Create(std::move(name), IsInstantiated() ? Instance()->transform : nullptr)->Add<AudioSource>();
}

AudioSource* SoundManager::ChannelSource(SettingType channel)
{
    Ref<AudioSource>& source = m_channels[PlaceOfChannel(channel)].source;
    if (!source) {
        source = object->Add<AudioSource>();
        source->volume = OptionVolume(channel);
    }
    return source;
}

float SoundManager::GetVolume(SettingType channel) const
{
    const size_t place = PlaceOfChannel(channel);
    return place < m_channels.size() ? m_channels[place].volume : 0;
}

void SoundManager::ChangeVolume(SettingType channel, float factor)
{
    const size_t place = PlaceOfChannel(channel);
    if (place < m_channels.size())
        m_channels[place].volume = OptionVolume(channel) * factor;
}

void SoundManager::LoadVolumeFromLocalPrefs()
{
    for (SettingType channel : SoundChannels)
        ResetVolumeFromLocalPrefs(channel);
}

bool SoundManager::IsChangedVolume(SettingType channel) const
{
    return !OptionManager::IsSameValue(OptionVolume(channel), GetVolume(channel));
}

void SoundManager::InitializeAudioSourceList_SE()
{
    m_audioSourceListSE.Initialize(OptionVolume(SettingType::SE));
}

// --- The sound list ---

void SoundManager::LoadSoundList()
{
    ReadSoundList(Resources::Load<TextAsset>(StringDefine::SoundListFilePath));
}

void SoundManager::LoadSoundListAsset()
{
    if (m_initSoundList)
        return;
    AssetBundleManager* assets = AssetBundleManager::Instance();
    const TextAsset* list = assets ? assets->GetAsset<TextAsset>(StringDefine::SoundListAssetFullPath) : nullptr;
    ReadSoundList(list);
    m_initSoundList = list != nullptr;
}

void SoundManager::ReadSoundList(const TextAsset* list)
{
    m_sndListDic.clear();
    const Json channels = list ? ParseJson(list->bytes) : Json();
    if (!channels.is_object())
        return;
    for (const auto& [name, hashes] : channels.items()) {
        ChannelList channelList{FromName<SettingType>(name).value_or(SettingType::NONE)};
        if (ReadJson(channelList.hashes, hashes))
            m_sndListDic.push_back(std::move(channelList));
    }
}

SettingType SoundManager::FindSoundType(std::string_view clipName, SettingType fallback) const
{
    if (m_sndListDic.empty())
        return fallback;
    const int32_t hash = Hash(engine::internal::LowerCase(clipName));
    for (const ChannelList& list : m_sndListDic)
        if (std::ranges::find(list.hashes, hash) != list.hashes.end())
            return list.channel;
    return fallback;
}

// --- Loading ---

Routine SoundManager::LoadAudioClip(ClipCallback loaded, std::string fullPath, bool dontRemove)
{
    const Ref<AssetBundleManager> assets = AssetBundleManager::Instance();
    if (!assets)
        co_return;
    if (!assets->IsLoadedObject(fullPath)) {
        const AssetLoadOptions options{.dontRemove = dontRemove};
        co_await assets->ResourceLoad<AudioClip>(fullPath, options);
    }
    loaded(assets ? assets->GetAsset<AudioClip>(fullPath) : nullptr);
}

void SoundManager::LoadAudioClipAsync(ClipCallback loaded, std::string fullPath, bool dontRemove)
{
    StartRoutine(LoadAudioClip(std::move(loaded), std::move(fullPath), dontRemove));
}

// --- The queue of a frame ---

void SoundManager::ReserveQueue()
{
    constexpr size_t SoundsOfAFrame = 32;
    constexpr size_t LongPath = 128;
    m_standbyDictionary.reserve(SoundsOfAFrame);
    m_spareEntries.resize(std::max(m_spareEntries.size(), SoundsOfAFrame));
    for (QueuedSound& spare : m_spareEntries) {
        spare.key.reserve(LongPath);
        spare.request.m_fullPath.reserve(LongPath);
    }
}

SoundManager::StandbySoundInfo* SoundManager::AddToQueue(std::string_view key)
{
    if (std::ranges::find(m_standbyDictionary, key, &QueuedSound::key) != m_standbyDictionary.end())
        return nullptr;
    QueuedSound& entry = m_standbyDictionary.emplace_back();
    if (!m_spareEntries.empty()) {
        entry = std::move(m_spareEntries.back());
        m_spareEntries.pop_back();
    }
    entry.key = key;
    return &entry.request;
}

void SoundManager::SetStandbySoundInfo(std::string_view key, StandbySoundInfo request)
{
    StandbySoundInfo* queued = AddToQueue(key);
    if (!queued)
        return;
    if (!request.m_fullPath.empty())
        request.m_info.m_settingType = Ombrine::Tools::GetSoundSettingTypeByFullPath(request.m_fullPath);

    // A copy keeps the entry's string buffer, which a move would give up.
    *queued = request;
}

void SoundManager::PlaySound(std::string_view fullPath, float volume, float delay, AudioSource* source, bool loop,
                             std::optional<SoundDucking> ducking)
{
    StandbySoundInfo* queued = fullPath.empty() ? nullptr : AddToQueue(Ombrine::Path::GetStem(fullPath));
    if (!queued)
        return;
    queued->m_fullPath = fullPath;
    queued->m_dontRemove = false;
    queued->m_info = {
        .m_audioSource = source,
        .m_volume = volume,
        .m_loop = loop,
        .m_delay = delay,
        .m_ducking = std::move(ducking),
        .m_settingType = Ombrine::Tools::GetSoundSettingTypeByFullPath(fullPath),
    };
}

void SoundManager::PlayUISound(AudioClip* clip, AudioSource* source, float volume, float pitch, float delay, bool loop,
                               std::optional<SoundDucking> ducking)
{
    if (!clip)
        return;
    SoundInfo info{
        .m_clip = clip,
        .m_audioSource = source,
        .m_volume = volume,
        .m_pitch = pitch,
        .m_loop = loop,
        .m_delay = delay,
        .m_ducking = std::move(ducking),
        .m_settingType = SettingType::SE,
    };
    SetStandbySoundInfo(clip->name, {.m_info = std::move(info)});
}

void SoundManager::PlayUISound(UISoundFileType type)
{
    if (!ReadyForUISound || type == UISoundFileType::None)
        return;
    const std::string path = TableData::UiSoundTable::GetPath(type);
    if (path.empty())
        return;
    const bool isClick = type >= UISoundFileType::ButtonClick_Default && type <= UISoundFileType::ButtonClick_Tab;
    SetStandbySoundInfo(Ombrine::Path::GetFileNameWithoutExtension(path),
                        {.m_fullPath = path, .m_dontRemove = isClick, .m_info = {.m_audioSource = audioSFX()}});
}

// Draws from the clips that pass the test. Null when none does.
template <class Test>
static RandomClip* DrawClip(std::span<RandomClip* const> clips, Test isCandidate)
{
    const auto count = static_cast<int32_t>(std::ranges::count_if(clips, isCandidate));
    if (count == 0)
        return nullptr;
    auto candidates = clips | std::views::filter(isCandidate);
    return *std::ranges::next(candidates.begin(), Random::Show.Range(0, count));
}

// Draws an unused clip among those that fit. When all of them are used, they are put back first.
template <class Test>
static RandomClip* DrawFromBag(std::span<RandomClip* const> clips, Test fits)
{
    if (RandomClip* unused = DrawClip(clips, [&](const RandomClip* clip) { return fits(clip) && !clip->isUsed; }))
        return unused;
    for (RandomClip* clip : clips)
        if (fits(clip))
            clip->isUsed = false;
    return DrawClip(clips, fits);
}

static RandomClip* GetUsableRandomClip(std::span<RandomClip* const> clips, bool isCritical)
{
    if (isCritical) {
        if (RandomClip* clip =
                DrawFromBag(clips, [](const RandomClip* each) { return !each->CriticalFullPath.empty(); }))
            return clip;
        for (RandomClip* clip : clips)
            clip->isUsed = false;
    }
    return DrawFromBag(clips, [](const RandomClip*) { return true; });
}

static bool IsSilentClipPath(std::string_view path)
{
    constexpr std::string_view Ending = "nosound";
    return path.size() >= Ending.size() &&
           StringExts::ContainsIgnoreCase(path.substr(path.size() - Ending.size()), Ending);
}

void SoundManager::PlayDamageSFX(std::span<RandomClip* const> clips, bool isCritical, float volumeFactor)
{
    if (clips.empty())
        return;
    RandomClip* clip = GetUsableRandomClip(clips, isCritical);
    if (!clip || IsSilentClipPath(clip->FullPath))
        return;
    clip->isUsed = true;
    const std::string& path = isCritical && !clip->CriticalFullPath.empty() ? clip->CriticalFullPath : clip->FullPath;
    StandbySoundInfo* queued = path.empty() ? nullptr : AddToQueue(path);
    if (!queued)
        return;
    queued->m_fullPath = path;
    queued->m_dontRemove = false;
    queued->m_info = {
        .m_volume = clip->volume * volumeFactor,
        .m_settingType = Ombrine::Tools::GetSoundSettingTypeByFullPath(path),
    };
}

void SoundManager::OnLateFrame()
{
    // What these sounds ask for in turn waits for the next frame.
    std::vector<QueuedSound> due(std::make_move_iterator(m_standbyDictionary.begin()),
                                 std::make_move_iterator(m_standbyDictionary.end()));
    m_standbyDictionary.clear();
    for (QueuedSound& queued : due) {
        StartQueued(queued.request);
        m_spareEntries.push_back(std::move(queued));
    }
}

void SoundManager::StartQueued(StandbySoundInfo& request)
{
    if (request.m_fullPath.empty()) {
        PlaySound(std::move(request.m_info));
        return;
    }
    const auto play = [this, info = std::move(request.m_info)](AudioClip* clip) mutable {
        info.m_clip = clip;
        PlaySound(std::move(info));
    };
    LoadAudioClipAsync(play, request.m_fullPath, request.m_dontRemove);
}

// --- Starting a sound ---

void SoundManager::PlaySound(SoundInfo info, std::string_view fullPath)
{
    info.m_settingType = Ombrine::Tools::GetSoundSettingTypeByFullPath(fullPath);
    PlaySound(std::move(info));
}

void SoundManager::PlaySound(SoundInfo info)
{
    if (!info.m_clip)
        return;
    if (!info.m_audioSource)
        info.m_audioSource = ChooseSource(info);
    if (info.m_delay > 0)
        StartRoutine(StartSoundLater(std::move(info)));
    else
        StartSound(info);
}

Ref<AudioSource> SoundManager::ChooseSource(const SoundInfo& info)
{
    switch (FindSoundType(info.m_clip->name, info.m_settingType)) {
    case SettingType::VOICE:
        return AudioSourcePoolGroup::instance()->GetAudioSource(SettingType::VOICE, info.m_clip->length + info.m_delay);
    case SettingType::SE:
        return info.m_hashCode == NoHash ? audioSFX() : m_audioSourceListSE.AddAudioSource(info.m_hashCode).Get();
    case SettingType::BGM: return audioBGM();
    default: return nullptr;
    }
}

Routine SoundManager::StartSoundLater(SoundInfo info)
{
    co_await Seconds(info.m_delay);
    StartSound(info);
}

void SoundManager::StartSound(const SoundInfo& info)
{
    AudioSource* source = info.m_audioSource;
    AudioClip* clip = info.m_clip;
    if (!source || !clip)
        return;
    const SettingType channel = FindSoundType(clip->name, info.m_settingType);
    source->volume = GetVolume(channel) * std::min(info.m_volume, 1.0f);
    source->loop = info.m_loop;
    source->pitch = info.m_pitch;

    const bool isEffect = channel == SettingType::SE || channel == SettingType::VOICE;
    if (channel == SettingType::BGM) {
        audioBGM()->Stop();
        source->Stop();
        source->volume *= m_prevDuckingVolume * std::min(m_currentBGMVolume, 1.0f);
    }
    if (isEffect && info.m_startTime <= 0 && !info.m_loop) {
        source->PlayOnce(clip);
    } else if (isEffect || channel == SettingType::BGM) {
        source->clip = clip;
        source->Play();
        source->SetTime(info.m_startTime);
    }
    AddDucking(info);

    if (channel == SettingType::VOICE)
        MessageDispatcher::DispatchMessageToCenter(0, TelegramMessage::UI::ShowVoiceCaption, clip->name);
    if (info.m_playCallback)
        info.m_playCallback(clip);
}

void SoundManager::StopCurrentSFXSound()
{
    audioSFX()->Stop();
}

// --- Ducking ---

// How long the music waits after a sound before it rises, in seconds. The calls of an announcer follow one another
// within this time, so the music steps back once for all of them.
static constexpr float DuckingHoldTime = 1;

void SoundManager::AddDucking(const SoundInfo& info)
{
    constexpr float Silence = 0.001f; // the option's lowest volume is a little above 0
    const bool isHeard = GetVolume(FindSoundType(info.m_clip->name, info.m_settingType)) > Silence;
    if (!info.m_ducking || !info.m_audioSource->IsPlaying() || !isHeard)
        return;
    m_duckings.push_back({info.m_audioSource, *info.m_ducking});
    SoundDucking& envelope = m_duckings.back().envelope;
    envelope.SetStartTime(Time::unscaledTime(), info.m_clip->length + DuckingHoldTime + envelope.m_volumeUpTime);
}

void SoundManager::OnFrame()
{
    const double now = Time::unscaledTime();
    m_prevDuckingVolume = 1;
    for (auto& [source, envelope] : m_duckings) {
        // The sound may have been cut off.
        if (!source || !source->IsPlaying())
            envelope.m_volumeUpStartTime = std::min(envelope.m_volumeUpStartTime, now + DuckingHoldTime);
        m_prevDuckingVolume = std::min(m_prevDuckingVolume, envelope.GetVolume(now));
    }
    std::erase_if(m_duckings, [now](const RunningDucking& ducking) { return ducking.envelope.IsEnd(now); });

    audioBGM()->volume =
        m_prevDuckingVolume * GetVolume(SettingType::BGM) * std::min(m_currentBGMVolume, 1.0f) * m_fadeVolume;
}
