#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Mixer.h"
#include "engine/base/Files.h"
#include "engine/graphics/Video.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "tests/engine/TestFolder.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {
struct AudioTest : testing::Test {
    void SetUp() override
    {
        Application::Reset();
        Application::Start({.headless = true});
        source = SceneObject::Create("source")->Add<AudioSource>();
        source->clip = clip = new AudioClip;
        clip->length = 1;
    }

    void TearDown() override { Clock::SetTimeScale(1); }

    int32_t FramesUntilSilent()
    {
        int32_t frames = 0;
        for (; source->IsPlaying() && frames < 1000; ++frames)
            Application::Step();
        return frames;
    }

    Ref<AudioSource> source;
    Ref<AudioClip> clip;
};
} // namespace

TEST_F(AudioTest, PlaysForItsLengthOfUnscaledTime)
{
    struct Case {
        const char* what;
        float pitch, timeScale;
        double delay;
        float start;
        int32_t frames;
    };

    const Case cases[] = {
        {"one second", 1, 1, 0, 0, 60},
        {"twice as fast", 2, 1, 0, 0, 30},
        {"while the game stands", 1, 0, 0, 0, 60},
        {"after a delay", 1, 1, 0.5, 0, 90},
        {"from the middle", 1, 1, 0, 0.5f, 30},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        source->pitch = c.pitch;
        Clock::SetTimeScale(c.timeScale);
        source->Play(c.delay);
        source->SetTime(c.start);
        EXPECT_EQ(FramesUntilSilent(), c.frames);
    }
    source->SetTime(0.75f);
    source->Play();
    EXPECT_EQ(FramesUntilSilent(), 15) << "the place was told before";
}

TEST_F(AudioTest, LoopsPausesAndStopsWithItsObject)
{
    source->loop = true;
    source->Play();
    for (int32_t i = 0; i < 90; ++i)
        Application::Step();
    EXPECT_TRUE(source->IsPlaying());
    EXPECT_NEAR(source->Time(), 0.5f, 1e-4f);

    source->Pause();
    Application::Step();
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_NEAR(source->Time(), 0.5f, 1e-4f);
    source->Resume();
    EXPECT_TRUE(source->IsPlaying());

    source->object->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
    source->Play();
    source->object->SetActive(true);
    EXPECT_FALSE(source->IsPlaying()) << "nothing plays on an object that is switched off";
}

TEST_F(AudioTest, SoundsOnTopCountAsPlaying)
{
    source->PlayOnce(clip);
    for (int32_t i = 0; i < 30; ++i)
        Application::Step();
    source->PlayOnce(clip);
    EXPECT_EQ(FramesUntilSilent(), 60);
}

// The player takes the headphones off while the window is minimised.
TEST(MixerTest, ANewDeviceIsSilentDuringAPause)
{
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_AUDIO), 0);
    const auto status = [] {
        SDL_AudioDeviceID device = 1;
        while (device < 100 && !Mixer::IsDevice(device))
            ++device;
        return SDL_GetAudioDeviceStatus(device);
    };
    for (const bool isPaused : {true, false}) {
        Mixer::Pause(isPaused);
        Mixer::Close();
        ASSERT_TRUE(Mixer::Open());
        EXPECT_EQ(status(), isPaused ? SDL_AUDIO_PAUSED : SDL_AUDIO_PLAYING);
    }
    Mixer::Close();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    unsetenv("SDL_AUDIODRIVER");
}

// A leap in the wave is heard as a click.
TEST(MixerTest, WhatEndsOrPausesFadesOut)
{
    const TestFolder folder;
    const std::string file = folder.path + "/heard";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    setenv("SDL_DISKAUDIODELAY", "1", 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_AUDIO), 0);
    ASSERT_TRUE(Mixer::Open());
    const auto listen = [&] {
        constexpr int64_t ThreeBuffers = 3 * 1024 * sizeof(AudioClip::Samples::Frame);
        for (const int64_t end = Files::Size(file) + ThreeBuffers; Files::Size(file) < end;)
            SDL_Delay(1);
    };
    const auto samples = std::make_shared<AudioClip::Samples>();
    samples->frames.assign(samples->rate, {1, 1});
    const uint64_t voice = Mixer::Start(samples, 0, {.volume = 0.5f, .loops = true});
    listen();
    Mixer::Pause(true);
    SDL_Delay(20);
    Mixer::Pause(false);
    listen();
    Mixer::End(voice);
    listen();
    Mixer::Start(samples, 0, {.volume = 0.5f, .loops = true});
    listen();
    Mixer::Close();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    unsetenv("SDL_AUDIODRIVER");

    std::string bytes;
    ASSERT_EQ(Files::Read(file, bytes), FileError::None);
    std::vector<float> heard(bytes.size() / sizeof(float));
    std::memcpy(heard.data(), bytes.data(), bytes.size());
    EXPECT_EQ(std::ranges::max(heard), 0.5f);
    EXPECT_EQ(heard.back(), 0);
    for (size_t i = 2; i < heard.size(); ++i)
        ASSERT_LT(std::abs(heard[i] - heard[i - 2]), 0.01f);
}

// A movie is prepared in the next frame, and over after the seconds that the program was started with.
TEST_F(AudioTest, MoviesRunWithoutAWindow)
{
    Application::Start({.headless = true, .movieSeconds = 0.5f});
    const Ref<VideoPlayer> player = SceneObject::Create("player")->Add<VideoPlayer>();
    std::string told;
    player->prepared.Add(player, [&] {
        told += "prepared ";
        player->Play();
    });
    player->reachedEnd.Add(player, [&] { told += "end "; });
    player->failed.Add(player, [&](const std::string&) { told += "failed "; });
    player->Prepare();
    Application::Step();
    EXPECT_EQ(told, "failed ") << "without a name";

    player->url = "movies/intro.mp4";
    player->Prepare();
    EXPECT_FALSE(player->IsPrepared());
    Application::Step();
    EXPECT_TRUE(player->IsPlaying());
    for (int32_t i = 0; i < 29; ++i)
        Application::Step();
    EXPECT_EQ(told, "failed prepared ");
    Application::Step();
    EXPECT_EQ(told, "failed prepared end ");
    EXPECT_FALSE(player->IsPlaying());
}

// 1000 samples of 16 bits in one channel, 10,000 a second.
static std::string Wave(uint32_t dataSize, uint32_t rate, uint16_t channels)
{
    std::string file = "RIFF....WAVEfmt ";
    auto add = [&file](auto number) { file.append(reinterpret_cast<const char*>(&number), sizeof number); };
    add(uint32_t(16)), add(uint16_t(1)), add(channels), add(rate);
    add(rate * 2 * channels), add(uint16_t(2 * channels)), add(uint16_t(16));
    file += "data";
    add(dataSize);
    return file + std::string(2000, '\x20');
}

TEST(AudioClip, DecodesWavFiles)
{
    struct Case {
        const char* what;
        std::string file;
        double seconds;
    };

    const Case cases[] = {
        {"mono", Wave(2000, 10000, 1), 0.1},
        {"stereo", Wave(2000, 10000, 2), 0.05},
        {"claims more than there is", Wave(4000000000u, 10000, 1), 0.1},
        {"no samples", Wave(0, 10000, 1), 0},
        {"no rate", Wave(2000, 0, 1), 0},
        {"no channels", Wave(2000, 10000, 0), 0},
        {"the head alone", Wave(2000, 10000, 1).substr(0, 30), 0},
        {"a text", "<html>", 0},
        {"nothing", "", 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.what);
        const auto samples = AudioClip::Samples::Decode(c.file);
        EXPECT_NEAR(samples ? samples->Seconds() : 0, c.seconds, 1e-6);
    }
}

// Minutes may pass until the player plugs the headphones in again.
TEST_F(AudioTest, ANewDeviceLeavesOutWhatIsPast)
{
    struct Case {
        const char* what;
        bool loopsAtFirst;
        int32_t framesWithoutDevice;
        double secondsHeard;
    };

    const TestFolder folder;
    ASSERT_EQ(Files::Write(folder.path + "/resources/second.wav", Wave(2000, 1000, 1)), FileError::None);
    Application::Start({.content = folder.path, .headless = true});
    const std::string file = folder.path + "/heard";
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_AUDIO), 0);
    for (const Case& c : {Case{"half is past", false, 30, 0.5}, Case{"a loop that has ended", true, 90, 0}}) {
        SCOPED_TRACE(c.what);
        unsetenv("SDL_DISKAUDIODELAY");
        ASSERT_TRUE(Mixer::Open());
        source->clip = Resources::Load<AudioClip>("second");
        source->loop = c.loopsAtFirst;
        source->Play();
        Application::Step();
        Mixer::Close();
        source->loop = false;
        for (int32_t i = 0; i < c.framesWithoutDevice; ++i)
            Application::Step();

        setenv("SDL_DISKAUDIODELAY", "1", 1); // plays faster than it is heard
        ASSERT_TRUE(Mixer::Open());
        constexpr int64_t TwoSeconds = 2 * 48000 * sizeof(AudioClip::Samples::Frame);
        while (Files::Size(file) < TwoSeconds)
            SDL_Delay(1);
        Mixer::Close();
        std::string bytes;
        ASSERT_EQ(Files::Read(file, bytes), FileError::None);
        std::vector<float> heard(bytes.size() / sizeof(float));
        std::memcpy(heard.data(), bytes.data(), bytes.size());
        const auto silent = std::ranges::count(heard, 0.0f);
        EXPECT_NEAR(double(heard.size() - silent) / (2 * 48000), c.secondsHeard, 0.05);
    }
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    unsetenv("SDL_AUDIODRIVER");
}
