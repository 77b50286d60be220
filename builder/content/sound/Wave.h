#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

// The samples that the builder computes, and the WAV files that it makes of them.
namespace builder::sound {
inline constexpr int32_t SampleRate = 32000; // samples a second

// A sound for one speaker. Full scale is 1.
using Mono = std::vector<float>;

struct Frame {
    float left = 0;
    float right = 0;
};

// The compression works in blocks of this many frames.
inline constexpr int32_t FramesPerBlock = 1017;

// Writes 16-bit samples.
std::string WaveFile(std::span<const float> samples);

// Writes a file of a quarter of the size, in IMA ADPCM. Takes whole blocks, and leaves out what remains.
std::string CompressedWaveFile(std::span<const Frame> frames);
} // namespace builder::sound
