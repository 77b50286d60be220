#include "builder/content/sound/Wave.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace builder::sound {
namespace {
// The numbers of the formats in a WAV file.
constexpr uint32_t Pcm = 1;
constexpr uint32_t ImaAdpcm = 0x11;

void AppendLittleEndian(std::string& bytes, uint32_t value, int32_t size)
{
    for (int32_t i = 0; i < size; ++i)
        bytes += static_cast<char>(value >> 8 * i);
}

struct Format {
    uint32_t tag = Pcm;
    uint32_t channels = 1;
    uint32_t blockBytes = 2;
    uint32_t framesPerBlock = 1;
    uint32_t bits = 16;

    // What the format says beyond the common fields.
    std::string extension;
};

std::string WithHeader(const Format& format, const std::string& data)
{
    std::string body = "WAVEfmt ";
    AppendLittleEndian(body, 16 + format.extension.size(), 4);
    AppendLittleEndian(body, format.tag, 2);
    AppendLittleEndian(body, format.channels, 2);
    AppendLittleEndian(body, SampleRate, 4);
    AppendLittleEndian(body, SampleRate * format.blockBytes / format.framesPerBlock, 4); // bytes a second
    AppendLittleEndian(body, format.blockBytes, 2);
    AppendLittleEndian(body, format.bits, 2);
    body += format.extension + "data";
    AppendLittleEndian(body, data.size(), 4);

    std::string file = "RIFF";
    AppendLittleEndian(file, body.size() + data.size(), 4);
    return file + body + data;
}

int32_t ToSample(float value)
{
    return static_cast<int32_t>(std::clamp(value, -1.0f, 1.0f) * 32767);
}

// --- IMA ADPCM: each sample is coded in 4 bits, as its difference from a prediction in steps of varying size. ---

constexpr std::array<int32_t, 89> StepSizes = {
    7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
    31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
    130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
    544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
    2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
    9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
constexpr std::array<int32_t, 8> StepChanges = {-1, -1, -1, -1, 2, 4, 6, 8};

struct AdpcmChannel {
    int32_t predicted = 0;
    int32_t step = 0;

    uint32_t Encode(int32_t sample)
    {
        const int32_t difference = sample - predicted;
        const int32_t size = StepSizes[step];
        const int32_t code = std::min(std::abs(difference) * 4 / size, 7);

        // This is what a decoder adds up from the halves of the step, bit by bit.
        int32_t change = size >> 3;
        change += code & 4 ? size : 0;
        change += code & 2 ? size >> 1 : 0;
        change += code & 1 ? size >> 2 : 0;
        predicted = std::clamp(predicted + (difference < 0 ? -change : change), -32768, 32767);
        step = std::clamp(step + StepChanges[code], 0, 88);
        return difference < 0 ? code | 8 : code;
    }

    void BeginBlock(std::string& bytes, int32_t sample)
    {
        predicted = sample;
        AppendLittleEndian(bytes, sample, 2);
        AppendLittleEndian(bytes, step, 2);
    }
};
} // namespace

std::string WaveFile(std::span<const float> samples)
{
    std::string data;
    data.reserve(samples.size() * 2);
    for (const float sample : samples)
        AppendLittleEndian(data, ToSample(sample), 2);
    return WithHeader({}, data);
}

std::string CompressedWaveFile(std::span<const Frame> frames)
{
    constexpr uint32_t BlockBytes = 2 * (4 + (FramesPerBlock - 1) / 2);
    std::string data;
    data.reserve(frames.size() / FramesPerBlock * BlockBytes);
    AdpcmChannel left;
    AdpcmChannel right;
    for (; frames.size() >= FramesPerBlock; frames = frames.subspan(FramesPerBlock)) {
        left.BeginBlock(data, ToSample(frames[0].left));
        right.BeginBlock(data, ToSample(frames[0].right));

        // Eight samples of each side follow each other.
        for (size_t at = 1; at < FramesPerBlock; at += 8) {
            uint32_t leftCodes = 0;
            uint32_t rightCodes = 0;
            for (size_t i = 0; i < 8; ++i) {
                leftCodes |= left.Encode(ToSample(frames[at + i].left)) << 4 * i;
                rightCodes |= right.Encode(ToSample(frames[at + i].right)) << 4 * i;
            }
            AppendLittleEndian(data, leftCodes, 4);
            AppendLittleEndian(data, rightCodes, 4);
        }
    }

    Format format{
        .tag = ImaAdpcm, .channels = 2, .blockBytes = BlockBytes, .framesPerBlock = FramesPerBlock, .bits = 4};
    AppendLittleEndian(format.extension, 2, 2); // the length of what follows
    AppendLittleEndian(format.extension, FramesPerBlock, 2);
    return WithHeader(format, data);
}
} // namespace builder::sound
