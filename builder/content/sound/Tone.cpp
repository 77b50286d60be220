#include "builder/content/sound/Tone.h"

#include "builder/content/sound/Filter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include <fmt/format.h>

namespace builder::sound {
namespace {
constexpr std::pair<std::string_view, Shape> ShapeNames[] = {
    {"sine", Shape::Sine}, {"triangle", Shape::Triangle}, {"square", Shape::Square},
    {"saw", Shape::Saw},   {"noise", Shape::Noise},
};

Tone ReadTone(const Json& json, const std::string& origin)
{
    CheckMembers(json, {"wave", "hz", "endHz", "at", "seconds", "attack", "volume"}, origin);
    Tone tone{
        .wave = ReadShape(json.value("wave", "sine"), origin), .hz = json.at("hz"), .seconds = json.at("seconds")};
    tone.endHz = json.value("endHz", tone.hz);
    tone.at = json.value("at", tone.at);
    tone.attack = json.value("attack", tone.attack);
    tone.volume = json.value("volume", tone.volume);
    if (tone.seconds <= 0 || tone.at < 0 || tone.at + tone.seconds > 10)
        throw ContentError(origin, "a sound lasts up to 10 seconds");
    if (std::min(tone.hz, tone.endHz) <= 0 || std::max(tone.hz, tone.endHz) > SampleRate / 2.5)
        throw ContentError(origin, fmt::format("a pitch lies between 0 and {} Hz", SampleRate / 2.5));
    return tone;
}

double WaveAt(Shape shape, double phase)
{
    switch (shape) {
    case Shape::Triangle: return 1 - 4 * std::abs(phase - 0.5);
    case Shape::Square: return phase < 0.5 ? 0.6 : -0.6;
    case Shape::Saw: return 1.2 * phase - 0.6;
    default: return std::sin(2 * std::numbers::pi * phase);
    }
}

void AddTone(Mono& sound, const Tone& tone)
{
    constexpr int32_t FramesPerTuning = 16;
    const auto start = static_cast<int32_t>(tone.at * SampleRate);
    const auto count = static_cast<int32_t>(tone.seconds * SampleRate);
    const double attack = std::max(tone.attack * SampleRate, 1.0);
    const double glide = std::pow(tone.endHz / tone.hz, 1.0 / count);
    double hz = tone.hz;
    double phase = 0;
    Noise noise;
    Filter filter;
    for (int32_t i = 0; i < count; ++i, hz *= glide) {
        const double left = 1 - double(i) / count;
        const double loudness = std::min(i / attack, 1.0) * left * left * left * tone.volume;
        if (tone.wave == Shape::Noise) {
            if (i % FramesPerTuning == 0)
                filter.Tune(static_cast<float>(hz), 0.9f);
            sound[start + i] += static_cast<float>(filter.Band(noise.Next()) * loudness);
        } else {
            phase += hz / SampleRate;
            phase -= std::floor(phase);
            sound[start + i] += static_cast<float>(WaveAt(tone.wave, phase) * loudness);
        }
    }
}
} // namespace

Shape ReadShape(const std::string& name, const std::string& origin)
{
    const auto shape = std::ranges::find(ShapeNames, name, [](const auto& entry) { return entry.first; });
    if (shape == std::end(ShapeNames))
        throw ContentError(origin, fmt::format("{} is no wave", name));
    return shape->second;
}

std::vector<Tone> ReadTones(const Json& json, const std::string& origin)
{
    std::vector<Tone> layers;
    if (json.is_array())
        for (const Json& layer : json)
            layers.push_back(ReadTone(layer, origin));
    else
        layers.push_back(ReadTone(json, origin));
    return layers;
}

Mono Render(std::span<const Tone> layers)
{
    double seconds = 0;
    for (const Tone& layer : layers)
        seconds = std::max(seconds, layer.at + layer.seconds);
    Mono sound(static_cast<size_t>(seconds * SampleRate) + 1);
    for (const Tone& layer : layers)
        AddTone(sound, layer);
    return sound;
}
} // namespace builder::sound
