#include "app/messages/IHandleMessage.h"
#include "app/messages/TelegramCenter.h"
#include "app/sound/AudioSourcePoolGroup.h"
#include "app/sound/SoundComponents.h"
#include "app/sound/SoundManager.h"
#include "core/ids/settings.h"
#include "engine/audio/Audio.h"
#include "engine/system/Application.h"
#include "tests/support/InstalledContent.h"

#include <gtest/gtest.h>

namespace {
AudioClip* SilentClip(std::string name, float length)
{
    auto* clip = new AudioClip;
    clip->name = std::move(name);
    clip->length = length;
    return clip;
}

void ListenFor(double seconds)
{
    for (int32_t frame = 0; frame < std::lround(seconds * 60); ++frame)
        Application::Step();
}
} // namespace

TEST(Sound, ASoundStartsOnceInAFrame)
{
    int32_t starts = 0;
    const SoundManager::SoundInfo punch{
        .m_clip = SilentClip("punch", 0.1f),
        .m_playCallback = [&](AudioClip*) { ++starts; },
        .m_settingType = SettingType::SE,
    };
    for (int32_t frame = 1; frame <= 2; ++frame) {
        for (int32_t hit = 0; hit < 3; ++hit)
            SoundManager::Instance()->SetStandbySoundInfo("punch", {.m_info = punch});
        Application::Step();
        EXPECT_EQ(starts, frame);
    }
}

TEST(Sound, HitSoundsRepeatOnlyWhenAllHaveBeenUsed)
{
    RandomClip clips[] = {{.FullPath = "a"}, {.FullPath = "b"}, {.FullPath = "c"}, {.FullPath = "d"}};
    RandomClip* const group[] = {&clips[0], &clips[1], &clips[2], &clips[3]};

    // A late input may bring several hits in one frame of the engine.
    for (int32_t hit = 1; hit <= 9; ++hit) {
        SoundManager::Instance()->PlayDamageSFX(group, false);
        EXPECT_EQ(std::ranges::count(clips, true, &RandomClip::isUsed), (hit - 1) % 4 + 1);
    }
}

TEST(Sound, TwoHitsInOneFrameAreBothHeard)
{
    // Only of voices the manager tells when they start.
    struct Listener : IHandleMessage {
        void HandleMessage(const Telegram&) override { ++starts; }

        int32_t starts = 0;
    };

    StartWithContent();
    Listener listener;
    TelegramCenter::Instance()->AddObserver(&listener, TelegramMessage::UI::ShowVoiceCaption);
    RandomClip clips[] = {{.FullPath = "Prefabs/SND/voice/announce/Announce_Fight"},
                          {.FullPath = "Prefabs/SND/voice/announce/Announce_KO"}};
    RandomClip* const group[] = {&clips[0], &clips[1]};
    SoundManager::Instance()->PlayDamageSFX(group, false);
    SoundManager::Instance()->PlayDamageSFX(group, false);
    ListenFor(0.5);
    EXPECT_EQ(listener.starts, 2);
}

// The first lobby replaces this list by the downloaded one.
TEST(Sound, TheChannelsAreKnownInTheTutorial)
{
    StartWithContent();
    SoundManager::Instance()->LoadSoundList();
    EXPECT_EQ(SoundManager::Instance()->FindSoundType("Announce_Fight", SettingType::NONE), SettingType::VOICE);
}

TEST(Sound, DuckingFallsHoldsAndRises)
{
    struct Case {
        const char* what;
        float clipLength;
        double time;
        float factor;
    };

    const Case cases[] = {
        {"before the sound", 3, -1, 1}, {"half way down", 3, 0.1, 0.75f},
        {"held", 3, 1, 0.5f},           {"half way up", 3, 2.9, 0.75f},
        {"after the sound", 3, 3.1, 1}, {"in a short clip the fall wins", 0.3f, 0.199, 0.5f},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        SoundDucking ducking;
        ducking.SetStartTime(10, c.clipLength);
        EXPECT_NEAR(ducking.GetVolume(10 + c.time), c.factor, 1e-3f);
    }
}

TEST(Sound, TheMusicReturnsAfterASoundThatIsCutOff)
{
    SoundManager* sound = SoundManager::Instance();
    sound->LoadVolumeFromLocalPrefs();
    const Ref<AudioSource> source = SoundManager::CreateSourceObject("speaker");
    sound->PlaySound({.m_clip = SilentClip("speech", 10),
                      .m_audioSource = source,
                      .m_ducking = SoundDucking(),
                      .m_settingType = SettingType::VOICE});
    ListenFor(3);
    const float full = sound->GetVolume(SettingType::BGM);
    EXPECT_FLOAT_EQ(sound->audioBGM()->volume, full * SoundDucking::DefaultVolume);
    source->Stop();
    ListenFor(1.5);
    EXPECT_FLOAT_EQ(sound->audioBGM()->volume, full);
}

// So does the effect of a skill when a late input takes the cast back and repeats it.
TEST(Sound, WhatIsSwitchedOffAndOnGoesOnWithItsSound)
{
    SoundManager::Instance()->LoadVolumeFromLocalPrefs();
    const Ref<SceneObject> effect = SceneObject::Create("effect");
    effect->SetActive(false);
    const Ref<AudioSource> source = effect->Add<AudioSource>();
    PlaySound* sound = effect->Add<PlaySound>();
    sound->m_audioClip = SilentClip("whoosh", 0.4f);
    sound->m_playOnAwake = false;
    sound->m_playOnEnable = true;
    sound->m_stopOnDisable = true;

    effect->SetActive(true);
    ListenFor(0.1);
    effect->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    effect->SetActive(true);
    ListenFor(0.25);
    EXPECT_TRUE(source->IsPlaying());
    ListenFor(0.1);
    EXPECT_FALSE(source->IsPlaying()) << "it has ended when it would have without the pause";

    sound->m_isLoop = true;
    sound->m_stopOnDisable = false;
    sound->Play();
    ListenFor(0.1);
    effect->SetActive(false);
    effect->SetActive(true);
    ListenFor(0.6);
    EXPECT_TRUE(source->IsPlaying()) << "a hum falls silent with its object too";
}

TEST(Sound, ASourceThatIsTakenOverGetsItsWholeLifetime)
{
    AudioSourcePoolGroup* pools = AudioSourcePoolGroup::instance();
    const Ref<AudioSource> oldest = pools->GetAudioSource(SettingType::SE, 1);
    for (size_t i = 1; i < AudioSourcePoolGroup::threshold; ++i)
        EXPECT_NE(pools->GetAudioSource(SettingType::SE, 1), oldest);
    ListenFor(0.9);

    EXPECT_EQ(pools->GetAudioSource(SettingType::SE, 1), oldest);
    ListenFor(0.5);
    EXPECT_TRUE(oldest->object->IsActive());
    ListenFor(0.6);
    EXPECT_FALSE(oldest->object->IsActive());
}

TEST(Sound, ASlowSoundKeepsItsSourceToItsEnd)
{
    const Ref<AudioSource> source = AudioSourcePoolGroup::instance()->GetAudioSource(SettingType::SE, 1);
    source->pitch = 0.5f;
    ListenFor(1.9);
    EXPECT_TRUE(source->object->IsActive());
    ListenFor(0.2);
    EXPECT_FALSE(source->object->IsActive());
}

TEST(Sound, TheEleventhHashTakesTheSourceOfTheFirst)
{
    AudioSourceList list;
    AudioClip* hum = SilentClip("hum", 5);
    for (int32_t hash = 1; hash <= 10; ++hash)
        list.AddAudioSource(hash)->PlayOnce(hum);
    const Ref<AudioSource> first = list.GetAudioSource(1);

    EXPECT_EQ(list.AddAudioSource(11), first);
    list.StopSound(1);
    EXPECT_TRUE(first->IsPlaying());
    list.StopSound(11);
    EXPECT_FALSE(first->IsPlaying());
}

TEST(Sound, FadedMusicStartsAgainOnlyByForce)
{
    SoundManager* sound = SoundManager::Instance();
    AudioClip* theme = SilentClip("bgm_theme", 60);
    sound->PlayBGM(theme);
    sound->StopFadeOutBGM(0.5f);
    ListenFor(0.25);
    EXPECT_TRUE(sound->audioBGM()->IsPlaying());
    ListenFor(0.5);

    sound->PlayBGM(theme);
    EXPECT_FALSE(sound->audioBGM()->IsPlaying());
    sound->PlayBGM(theme, true, true);
    EXPECT_TRUE(sound->audioBGM()->IsPlaying());
}

TEST(Sound, MusicThatArrivesLateDoesNotReplaceThatOfTheScreenToWhichThePlayerIsBack)
{
    Application::Reset();
    StartWithContent();
    SoundManager* sound = SoundManager::Instance();
    const auto enterScreenWith = [&](const std::string& music) {
        sound->PlayBGM(music, /*loop=*/true, /*force=*/false, /*saveBGM=*/true);
    };
    const std::string lobby = "Prefabs/SND/bgm/BGM_Lobby_01";
    enterScreenWith(lobby);
    for (int32_t frame = 0; frame < 600 && sound->GetBGMFullPath() != lobby; ++frame)
        Application::Step();
    ListenFor(0.1);
    enterScreenWith("Prefabs/SND/bgm/BGM_Match_01");
    enterScreenWith(lobby);
    ListenFor(2);
    EXPECT_EQ(sound->GetBGMFullPath(), lobby);

    // Nor does the preview of a piece of music, when the player closes it at once.
    sound->PlayBGM("Prefabs/SND/bgm/BGM_Lobby_02", /*loop=*/true, /*force=*/true);
    sound->PrevBGMPlay(/*usePath=*/true);
    ListenFor(2);
    EXPECT_EQ(sound->GetBGMFullPath(), lobby);
}

TEST(Sound, MusicThatFadesInBeginsQuietly)
{
    SoundManager* sound = SoundManager::Instance();
    sound->LoadVolumeFromLocalPrefs();
    sound->SetBGMVolumeRatio(0.25f);
    sound->PlayBGM(SilentClip("bgm_theme", 60));
    EXPECT_FLOAT_EQ(sound->audioBGM()->volume, sound->GetVolume(SettingType::BGM) * 0.25f);
}
