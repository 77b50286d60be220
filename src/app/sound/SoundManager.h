#pragma once
#include "app/sound/AudioSourceList.h"
#include "app/sound/RandomClip.h"
#include "app/sound/SoundDucking.h"
#include "core/ids.h"
#include "core/ids/settings.h"
#include "core/patterns/ComponentSingleton.h"

#include <array>
#include <functional>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Plays music, effects and voices on the channels SettingType::BGM, SE and VOICE, at the volumes of the options.
// A request that can't be met, such as one for a missing clip, does nothing and reports nothing.
class SoundManager : public ComponentSingleton<SoundManager> {
public:
    using ClipCallback = std::function<void(AudioClip*)>;

    static constexpr int32_t NoHash = std::numeric_limits<int32_t>::min();

    // One sound to play.
    struct SoundInfo {
        Ref<AudioClip> m_clip;

        // Without a source, the manager chooses one by the channel.
        Ref<AudioSource> m_audioSource;

        float m_volume = 1;
        float m_pitch = 1;
        bool m_loop = false;
        float m_delay = 0;     // seconds before the start
        float m_startTime = 0; // seconds into the clip
        std::optional<SoundDucking> m_ducking;

        // An effect with a hash can be ended by StopSound.
        int32_t m_hashCode = NoHash;

        ClipCallback m_playCallback;

        // The channel of a clip that the sound list doesn't name.
        SettingType m_settingType = SettingType::NONE;
    };

    // A request that waits for the end of the frame. With a path, its clip is still to be loaded.
    struct StandbySoundInfo {
        std::string m_fullPath;

        // Keeps the loaded clip in memory across scenes.
        bool m_dontRemove = false;

        SoundInfo m_info;
    };

    // Until the player has left the lobby once, only a forced request replaces the lobby's music.
    static inline bool ReadyForPlayBGM = false;

    // The sounds of the UI sound table are silent until the title sets this.
    static inline bool ReadyForUISound = false;

    // --- Requests that start at the end of the frame. Of several with one key, only the first sounds. ---

    // Makes room for the requests of one frame, so that those of a fight's steps allocate nothing.
    void ReserveQueue();

    void PlaySound(std::string_view fullPath, float volume = 1, float delay = 0, AudioSource* source = nullptr,
                   bool loop = false, std::optional<SoundDucking> ducking = {});
    void PlayUISound(AudioClip* clip, AudioSource* source = nullptr, float volume = 1, float pitch = 1, float delay = 0,
                     bool loop = false, std::optional<SoundDucking> ducking = {});
    void PlayUISound(UISoundFileType type);

    // Draws one of the clips, without repeating any before all have been used. The clip's path is the key. Call it once
    // for each hit: a second call draws another clip, which is heard too.
    void PlayDamageSFX(std::span<RandomClip* const> clips, bool isCritical, float volumeFactor = 1);

    void SetStandbySoundInfo(std::string_view key, StandbySoundInfo request);

    // --- Requests that act at once. ---

    void PlaySound(SoundInfo info);

    // The path only tells the channel.
    void PlaySound(SoundInfo info, std::string_view fullPath);

    void StopSound(int32_t hash) { m_audioSourceListSE.StopSound(hash); }

    void StopCurrentSFXSound();

    // --- Music. A request for the music that is playing does nothing unless it is forced. ---

    // With `saveBGM`, the clip that is replaced becomes the one to return to.
    void PlayBGM(AudioClip* clip, bool loop = true, bool force = false, bool saveBGM = false);

    // With `saveBGM`, the new music becomes the one to return to.
    void PlayBGM(std::string_view fullPath, bool loop = true, bool force = false, bool saveBGM = false, float delay = 0,
                 ClipCallback started = {});

    void StopBGM();

    // The music stays the current one, so only a forced request starts it again.
    void StopFadeOutBGM(float duration);

    // Cancels a fade-out.
    void StopRoutineBGM();

    // With `usePath`, returns to the music that was saved by its path, and otherwise to the saved clip.
    void PrevBGMPlay(bool usePath);

    const std::string& GetBGMFullPath() const { return m_currentBgmFullPath; }

    bool CanChangeBGM() const;

    // --- Volumes, from 0 to 1. Only the three channels have one: any other reads as 0 and can't be changed. ---

    float GetVolume(SettingType channel) const;
    void LoadVolumeFromLocalPrefs();

    void ResetVolumeFromLocalPrefs() { LoadVolumeFromLocalPrefs(); }

    void ResetVolumeFromLocalPrefs(SettingType channel) { ChangeVolume(channel, 1); }

    // Sets the volume to the option's value times `factor`.
    void ChangeVolume(SettingType channel, float factor);

    bool IsChangedVolume(SettingType channel) const;

    void SetBGMVolumeRatio(float ratio) { m_currentBGMVolume = ratio; }

    void InitializeAudioSourceList_SE();

    // --- The sound list, which assigns clips to channels. It is JSON: {"SE": [hash, ...], ...}, where each number is
    // the Hash of a clip's name in lower case. ---

    void LoadSoundList();

    // Replaces the built-in list by the downloaded one, once.
    void LoadSoundListAsset();

    bool InitSoundList() const { return m_initSoundList; }

    SettingType FindSoundType(std::string_view clipName, SettingType fallback) const;

    // --- Loading. `loaded` gets null for a missing clip, and is not called when there is no asset manager. ---

    static Routine LoadAudioClip(ClipCallback loaded, std::string fullPath, bool dontRemove);
    void LoadAudioClipAsync(ClipCallback loaded, std::string fullPath, bool dontRemove);

    AudioSource* audioBGM() { return ChannelSource(SettingType::BGM); }

    AudioSource* audioSFX() { return ChannelSource(SettingType::SE); }

    AudioSource* audioVoice() { return ChannelSource(SettingType::VOICE); }

    // Makes an object with an audio source, below the manager's object when there is a manager.
    static Ref<AudioSource> CreateSourceObject(std::string name);

    void OnStarted() override;
    void OnFrame() override;
    void OnLateFrame() override;

    // --- Nothing calls these yet ---

    void SavePrevBGM() { m_prebBGMFullPath = m_currentBgmFullPath; }

    void SavePrevBGM(std::string_view fullPath) { m_prebBGMFullPath = fullPath; }

    void PauseBGM(bool pause);
    void SavePrevBGM(AudioClip* clip);

    AudioSource* GetAudioBGM() { return audioBGM(); }

    AudioSource* GetAudioSFX() { return audioSFX(); }

    AudioSource* GetAudioVoice() { return audioVoice(); }

private:
    struct Channel {
        Ref<AudioSource> source;
        float volume = 0;
    };

    struct ChannelList {
        SettingType channel;
        std::vector<int32_t> hashes;
    };

    struct RunningDucking {
        Ref<AudioSource> source;
        SoundDucking envelope;
    };

    struct QueuedSound {
        std::string key;
        StandbySoundInfo request;
    };

    // Appends an entry whose request the caller must overwrite. Returns null when the key is queued already.
    StandbySoundInfo* AddToQueue(std::string_view key);

    AudioSource* ChannelSource(SettingType channel);
    Ref<AudioSource> ChooseSource(const SoundInfo& info);
    void AddDucking(const SoundInfo& info);
    Routine StartSoundLater(SoundInfo info);
    void StartSound(const SoundInfo& info);
    void StartQueued(StandbySoundInfo& request);
    void ReadSoundList(const TextAsset* list);
    void OnAudioDeviceChanged(bool isNewDevice);

    bool AcceptsBGM(std::string_view name, bool force) const;
    Routine PlayBGMProcess(std::string fullPath, bool loop, bool force, float delay, ClipCallback started);
    Routine FadeOutBGM(float duration);

    // BGM, SE and VOICE, in this order.
    std::array<Channel, 3> m_channels;

    AudioSourceList m_audioSourceListSE;
    std::vector<ChannelList> m_sndListDic;
    bool m_initSoundList = false;
    std::vector<QueuedSound> m_standbyDictionary;
    std::vector<RunningDucking> m_duckings;

    // Entries that have been started. Their strings are used again, so that a hit's sound doesn't allocate.
    std::vector<QueuedSound> m_spareEntries;

    // The three factors on the music's volume: the ratio that was set, the deepest ducking, and the fade-out.
    float m_currentBGMVolume = 1;
    float m_prevDuckingVolume = 1;
    float m_fadeVolume = 1;

    // The path of the current music, or its clip's name.
    std::string m_currentBgmFullPath;

    // The music to return to.
    std::string m_prebBGMFullPath;
    Ref<AudioClip> m_clipPrevBgm;

    // The music that is loading or waiting for its delay. The path stays when the routine has ended.
    RoutineHandle m_startingBGM;
    std::string m_startingBGMFullPath;

    RoutineHandle coFadeOutBGM;
};
