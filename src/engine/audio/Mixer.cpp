#include "engine/audio/Mixer.h"

#include "engine/audio/SoftClip.h"
#include "engine/base/Assert.h"
#include "engine/base/Log.h"

#include <atomic>
#include <mutex>

#include <SDL.h>

namespace engine {
using Samples = AudioClip::Samples;

namespace {
struct Voice {
    std::shared_ptr<const Samples> samples; // let go of on the main thread alone: the callback frees nothing

    // Is 0 also in a voice that was ended and fades out.
    uint64_t name = 0;

    double at = 0; // in frames of the clip
    Mixer::Sound sound;

    // Follows the sound's volume within 5 ms, because a leap would be heard as a click.
    float volume = 0;

    bool isRunning = false;
};

constexpr int32_t Rate = 48000;

// The change of a volume from one sample to the next.
constexpr float VolumeStep = 1.0f / 256;

std::mutex s_lock; // over the voices, the pause and its volume
std::array<Voice, 64> s_voices;
bool s_isPaused = false;

// Goes to 0 in a pause and back to 1 after it, like the volume of a voice.
float s_deviceVolume = 0;

uint64_t s_lastName = 0;
SDL_AudioDeviceID s_device = 0;

// When the device last asked for sound, in milliseconds of SDL's clock.
std::atomic<uint64_t> s_lastRequest = 0;

// Adds the voice to what is heard, between two samples of its clip straight.
void Mix(Voice& voice, std::span<Samples::Frame> heard)
{
    const std::vector<Samples::Frame>& frames = voice.samples->frames;
    const double step = double(voice.sound.pitch) * voice.samples->rate / Rate;
    for (Samples::Frame& out : heard) {
        if (voice.at >= frames.size()) {
            voice.isRunning = voice.sound.loops;
            if (!voice.isRunning)
                return;
            voice.at = std::fmod(voice.at, double(frames.size()));
        }
        voice.volume = std::clamp(voice.sound.volume, voice.volume - VolumeStep, voice.volume + VolumeStep);
        const size_t index = size_t(voice.at);
        const float part = float(voice.at - index);
        const Samples::Frame& here = frames[index];
        const Samples::Frame& next = frames[index + 1 < frames.size() ? index + 1 : index];
        out.left += (here.left + (next.left - here.left) * part) * voice.volume;
        out.right += (here.right + (next.right - here.right) * part) * voice.volume;
        voice.at += step;
    }
    voice.isRunning = voice.name || voice.volume > 0;
}

void Fill(void*, uint8_t* stream, int bytes)
{
    s_lastRequest = SDL_GetTicks64();
    const std::span heard(reinterpret_cast<Samples::Frame*>(stream), bytes / sizeof(Samples::Frame));
    std::fill(heard.begin(), heard.end(), Samples::Frame{});
    const std::lock_guard lock(s_lock);
    const float deviceVolume = s_isPaused ? 0 : 1;
    if (deviceVolume == 0 && s_deviceVolume == 0)
        return;
    for (Voice& voice : s_voices)
        if (voice.isRunning && voice.sound.pitch > 0)
            Mix(voice, heard);

    // Many sounds at once may exceed what the device can play.
    constexpr float Knee = 0.8f;
    constexpr float FullScale = 1;
    for (Samples::Frame& frame : heard) {
        s_deviceVolume = std::clamp(deviceVolume, s_deviceVolume - VolumeStep, s_deviceVolume + VolumeStep);
        frame = {SoftClip(frame.left, Knee, FullScale) * s_deviceVolume,
                 SoftClip(frame.right, Knee, FullScale) * s_deviceVolume};
    }
}

bool IsDeviceAsking()
{
    constexpr uint64_t LongestWait = 500; // milliseconds
    return SDL_GetTicks64() < s_lastRequest + LongestWait;
}

bool IsDeviceHeard()
{
    const std::lock_guard lock(s_lock);
    return s_device && s_deviceVolume > 0 && IsDeviceAsking();
}

// Waits until the device has fallen silent for the pause.
void SetPaused(bool isPaused)
{
    {
        const std::lock_guard lock(s_lock);
        s_isPaused = isPaused;
    }

    // A device that hangs never does.
    constexpr int32_t LongestFade = 100; // milliseconds
    for (int32_t waited = 0; isPaused && waited < LongestFade && IsDeviceHeard(); ++waited)
        SDL_Delay(1);
}

// Runs `change` on a voice that still plays.
template <class F>
void With(uint64_t name, F change)
{
    if (!name)
        return;
    const std::lock_guard lock(s_lock);
    for (Voice& voice : s_voices)
        if (voice.name == name && voice.isRunning)
            change(voice);
}
} // namespace

std::shared_ptr<const Samples> Samples::Decode(std::string_view wave)
{
    SDL_AudioSpec spec;
    Uint8* data = nullptr;
    Uint32 size = 0;
    SDL_RWops* bytes = SDL_RWFromConstMem(wave.data(), static_cast<int>(wave.size()));
    if (!bytes || !SDL_LoadWAV_RW(bytes, 1, &spec, &data, &size))
        return nullptr;
    const std::unique_ptr<Uint8, decltype(&SDL_FreeWAV)> read(data, SDL_FreeWAV);

    SDL_AudioCVT convert;
    const int needed = SDL_BuildAudioCVT(&convert, spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 2, spec.freq);
    if (needed < 0 || spec.freq <= 0 || size > Uint32(INT32_MAX / std::max(convert.len_mult, 1)))
        return nullptr;
    std::vector<Uint8> buffer(size_t(size) * std::max(convert.len_mult, 1));
    std::copy_n(data, size, buffer.begin());
    convert.buf = buffer.data();
    convert.len = int(size);
    convert.len_cvt = int(size);
    if (needed && SDL_ConvertAudio(&convert) != 0)
        return nullptr;

    auto samples = std::make_shared<Samples>();
    samples->rate = spec.freq;
    samples->frames.resize(convert.len_cvt / sizeof(Frame));
    if (samples->frames.empty())
        return nullptr;
    std::memcpy(samples->frames.data(), buffer.data(), samples->frames.size() * sizeof(Frame));
    return samples;
}

double Samples::SecondsOf(std::string_view wave)
{
    const auto number = [&](size_t at, size_t bytes) {
        uint32_t value = 0;
        for (size_t i = 0; i < bytes && at + i < wave.size(); ++i)
            value |= uint32_t(uint8_t(wave[at + i])) << (8 * i);
        return value;
    };
    constexpr size_t RiffHead = 12;
    constexpr size_t ChunkHead = 8;
    uint32_t bytesPerSecond = 0;
    for (size_t at = RiffHead; wave.starts_with("RIFF") && at + ChunkHead <= wave.size();) {
        const std::string_view chunk = wave.substr(at, 4);
        const size_t size = number(at + 4, 4);
        if (chunk == "fmt ")
            bytesPerSecond = number(at + ChunkHead + 8, 4);
        if (chunk == "data" && bytesPerSecond > 0)
            return double(std::min(size, wave.size() - at - ChunkHead)) / bytesPerSecond;
        at += ChunkHead + size + size % 2;
    }
    return 0;
}

bool Mixer::Open()
{
    if (s_device || !SDL_WasInit(SDL_INIT_AUDIO))
        return IsOpen();
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.callback = Fill;
    s_device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    s_lastRequest = SDL_GetTicks64();
    if (s_device)
        SDL_PauseAudioDevice(s_device, s_isPaused);
    else
        Log::Info("No sound: {}", SDL_GetError());
    return IsOpen();
}

void Mixer::Close()
{
    if (!s_device)
        return;
    const bool wasPaused = s_isPaused;
    SetPaused(true);
    SDL_CloseAudioDevice(std::exchange(s_device, 0));
    s_isPaused = wasPaused;
    s_deviceVolume = 0;
}

bool Mixer::IsOpen()
{
    return s_device != 0;
}

bool Mixer::IsPlaying()
{
    return IsOpen() && (s_isPaused || IsDeviceAsking());
}

void Mixer::Pause(bool paused)
{
    // A paused device asks for no sound. After the pause, it gets time to ask again.
    if (s_isPaused)
        s_lastRequest = SDL_GetTicks64();
    SetPaused(paused);
    if (s_device)
        SDL_PauseAudioDevice(s_device, paused);
}

bool Mixer::IsDevice(uint32_t id)
{
    return id == s_device;
}

uint64_t Mixer::Start(std::shared_ptr<const Samples> samples, double seconds, Sound sound)
{
    ASSERT(IsMainThread(), "only the main thread starts sounds");
    const std::lock_guard lock(s_lock);
    for (Voice& voice : s_voices) {
        if (voice.isRunning || voice.samples)
            continue;
        const double at = seconds * samples->rate;
        voice = {.samples = std::move(samples), .name = ++s_lastName, .at = at, .sound = sound, .isRunning = true};

        // A loop may begin in the middle of a note, and so does a sound that goes on.
        voice.volume = sound.loops || seconds > 0 ? 0 : sound.volume;
        return voice.name;
    }
    return 0;
}

void Mixer::Change(uint64_t name, Sound sound)
{
    With(name, [&](Voice& voice) { voice.sound = sound; });
}

void Mixer::Seek(uint64_t name, double seconds)
{
    With(name, [&](Voice& voice) { voice.at = seconds * voice.samples->rate; });
}

void Mixer::End(uint64_t name)
{
    With(name, [](Voice& voice) {
        voice.name = 0;
        voice.sound.volume = 0;
        voice.isRunning = IsOpen() && voice.sound.pitch > 0;
    });
}

void Mixer::ReleaseEndedVoices()
{
    const std::lock_guard lock(s_lock);
    for (Voice& voice : s_voices)
        if (!voice.isRunning)
            voice.samples.reset();
}

void Mixer::Silence()
{
    const std::lock_guard lock(s_lock);
    for (Voice& voice : s_voices)
        voice = {};
}
} // namespace engine
