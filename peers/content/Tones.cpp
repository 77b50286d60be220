// The step that makes a short synthetic sound for each entry of sounds.json.
#include "peers/content/Draft.h"
#include "peers/content/Steps.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace peers {
namespace {
constexpr int32_t ToneSampleRate = 22050;

struct Tone {
    // The pitch at the start and at the end.
    double hz = 0;
    double endHz = 0;

    double seconds = 0;

    // The share of noise, from 0 to 1. It makes a thud out of a beep.
    double noise = 0;
};

void AppendLittleEndian(std::string& bytes, uint32_t value, int32_t size)
{
    for (int32_t i = 0; i < size; ++i)
        bytes += static_cast<char>(value >> 8 * i);
}

// 16-bit samples. The tone sets in within 4 ms and fades to nothing, so neither end clicks.
std::string ToneSamples(const Tone& tone)
{
    const auto count = static_cast<int32_t>(tone.seconds * ToneSampleRate);
    std::string samples;
    double phase = 0;
    double rumble = 0;
    uint32_t dice = 1;
    for (int32_t i = 0; i < count; ++i) {
        const double progress = double(i) / count;
        const double loudness = std::min(i / (0.004 * ToneSampleRate), 1.0) * (1 - progress) * (1 - progress);
        phase += 2 * std::numbers::pi * std::lerp(tone.hz, tone.endHz, progress) / ToneSampleRate;
        dice = dice * 1664525 + 1013904223;
        rumble = std::lerp(rumble, dice / 2147483648.0 - 1, 0.4);
        const double wave = std::lerp(std::sin(phase), rumble, tone.noise);
        AppendLittleEndian(samples, static_cast<int32_t>(wave * loudness * 16000), 2);
    }
    return samples;
}

std::string WaveFile(const std::string& samples)
{
    std::string file = "RIFF";
    AppendLittleEndian(file, 36 + samples.size(), 4);
    file += "WAVEfmt ";
    AppendLittleEndian(file, 16, 4);                 // length of the format
    AppendLittleEndian(file, 1, 2);                  // PCM
    AppendLittleEndian(file, 1, 2);                  // channels
    AppendLittleEndian(file, ToneSampleRate, 4);     // samples a second
    AppendLittleEndian(file, ToneSampleRate * 2, 4); // bytes a second
    AppendLittleEndian(file, 2, 2);                  // bytes a sample
    AppendLittleEndian(file, 16, 2);                 // bits a sample
    file += "data";
    AppendLittleEndian(file, samples.size(), 4);
    return file + samples;
}

Tone ReadTone(const Json& json, const std::string& origin)
{
    CheckMembers(json, {"hz", "endHz", "seconds", "noise"}, origin);
    Tone tone{.hz = json.at("hz"), .seconds = json.at("seconds"), .noise = json.value("noise", 0.0)};
    tone.endHz = json.value("endHz", tone.hz);
    if (tone.seconds <= 0 || tone.seconds > 10 || tone.noise < 0 || tone.noise > 1)
        throw ContentError(origin, "a tone lasts up to 10 seconds, and its noise lies between 0 and 1");
    return tone;
}
} // namespace

void AddTones(Draft& draft)
{
    const Json sounds = draft.ReadJsonFile("sounds.json");
    for (const auto& [path, json] : sounds.items()) {
        const std::string origin = "sounds.json, " + path;
        Tone tone;
        AtPlace(origin, [&] { tone = ReadTone(json, origin); });
        draft.AddFile(path + ".wav", [tone] { return WaveFile(ToneSamples(tone)); }, origin);
    }
}
} // namespace peers
