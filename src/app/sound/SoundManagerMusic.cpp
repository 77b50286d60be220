// The background music.
#include "app/scenes/SceneManager.h"
#include "app/sound/SoundManager.h"
#include "core/ids/scenes.h"
#include "core/time/Time.h"
#include "engine/audio/Audio.h"

bool SoundManager::CanChangeBGM() const
{
    return ReadyForPlayBGM || !SceneManager::IsCurrentScene(SceneType::Lobby);
}

bool SoundManager::AcceptsBGM(std::string_view name, bool force) const
{
    return force || m_currentBgmFullPath.empty() || (name != m_currentBgmFullPath && CanChangeBGM());
}

void SoundManager::PlayBGM(AudioClip* clip, bool loop, bool force, bool saveBGM)
{
    if (!clip || !AcceptsBGM(clip->name, force))
        return;

    // What was asked for earlier may still be loading, and would replace the clip.
    m_startingBGM.Stop();
    if (saveBGM) {
        m_clipPrevBgm = audioBGM()->clip;
        m_prebBGMFullPath.clear();
    }
    audioBGM()->clip = clip;
    m_currentBgmFullPath = clip->name;
    PlaySound({.m_clip = clip, .m_audioSource = audioBGM(), .m_loop = loop}, clip->name);
}

void SoundManager::PlayBGM(std::string_view fullPath, bool loop, bool force, bool saveBGM, float delay,
                           ClipCallback started)
{
    if (fullPath.empty())
        return;

    // Other music may still be loading, for a screen or a preview that the player has left again.
    if (fullPath == m_currentBgmFullPath) {
        if (fullPath != m_startingBGMFullPath && audioBGM()->IsPlaying())
            m_startingBGM.Stop();
        if (saveBGM)
            m_prebBGMFullPath = fullPath;
    }
    if (!AcceptsBGM(fullPath, force))
        return;
    const std::string path(fullPath);
    StopRoutineBGM();
    m_startingBGM.Stop();
    m_startingBGMFullPath = path;
    m_startingBGM = StartRoutine(PlayBGMProcess(path, loop, force, delay, std::move(started)));
    if (saveBGM) {
        m_prebBGMFullPath = path;
        m_clipPrevBgm = nullptr;
    }
}

Routine SoundManager::PlayBGMProcess(std::string fullPath, bool loop, bool force, float delay, ClipCallback started)
{
    Ref<AudioClip> clip;
    const ClipCallback keep = [&clip](AudioClip* loaded) { clip = loaded; };
    co_await LoadAudioClip(keep, fullPath, true);
    if (!clip || (fullPath == m_currentBgmFullPath && !force))
        co_return;

    audioBGM()->clip = clip;
    m_currentBgmFullPath = fullPath;
    co_await Seconds(delay);
    PlaySound({.m_clip = clip, .m_audioSource = audioBGM(), .m_loop = loop, .m_playCallback = started}, fullPath);
}

void SoundManager::PrevBGMPlay(bool usePath)
{
    // A preview is forced, also where the music may not change by itself, so its end must be forced as well.
    if (usePath)
        PlayBGM(m_prebBGMFullPath, /*loop=*/true, /*force=*/m_prebBGMFullPath != m_currentBgmFullPath);
    else if (m_clipPrevBgm)
        PlayBGM(m_clipPrevBgm, /*loop=*/true, /*force=*/m_clipPrevBgm->name != m_currentBgmFullPath, /*saveBGM=*/true);
}

void SoundManager::StopBGM()
{
    audioBGM()->Stop();
    m_currentBgmFullPath.clear();
    m_startingBGM.Stop();
}

void SoundManager::StopFadeOutBGM(float duration)
{
    StopRoutineBGM();
    coFadeOutBGM = StartRoutine(FadeOutBGM(duration));
}

void SoundManager::StopRoutineBGM()
{
    coFadeOutBGM.Stop();
    m_fadeVolume = 1;
}

Routine SoundManager::FadeOutBGM(float duration)
{
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += Time::deltaTime();
        m_fadeVolume = 1 - std::clamp(elapsed / duration, 0.0f, 1.0f);
        co_await NextFrame();
    }
    audioBGM()->Stop();
    m_fadeVolume = 1;
}

// --- Nothing calls these yet ---

void SoundManager::SavePrevBGM(AudioClip* clip)
{
    m_clipPrevBgm = clip;
}

void SoundManager::PauseBGM(bool pause)
{
    if (pause)
        audioBGM()->Pause();
    else
        audioBGM()->Resume();
}
