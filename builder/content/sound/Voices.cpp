// The step that gives the fighters their voices, from voices.json.
#include "builder/content/Steps.h"
#include "builder/content/sound/Filter.h"
#include "builder/content/sound/Tone.h"
#include "engine/audio/SoftClip.h"
#include "engine/base/Object.h"
#include "engine/base/Strings.h"

#include <algorithm>
#include <array>
#include <cmath>

#include <fmt/format.h>

namespace builder {
namespace {
using namespace sound;

const std::string VoicesFile = "voices.json";

// The resonances of the mouth that make a vowel, in Hz.
using Vowel = std::array<float, 3>;

// Whose voice it is.
struct Throat {
    double hz = 150;

    // A factor on the resonances: above 1 for a small body.
    float size = 1;

    float breath = 0.1f; // the share of noise, from 0 to 1
    float rough = 0;     // 0 to 1
};

struct Cry {
    std::vector<Vowel> vowels;

    // Factors on the throat's pitch. Vowels and pitches follow each other evenly.
    std::vector<double> pitch;

    double seconds = 0.3;
    double volume = 0.5; // full scale is 1
    float breath = 0;    // on top of the throat's
};

Cry ReadCry(const Json& json, const Json& vowels, const std::string& origin)
{
    CheckMembers(json, {"vowels", "pitch", "seconds", "volume", "breath"}, origin);
    Cry cry{.pitch = json.at("pitch"), .seconds = json.at("seconds")};
    cry.volume = json.value("volume", cry.volume);
    cry.breath = json.value("breath", cry.breath);
    for (const char letter : json.at("vowels").get<std::string>())
        cry.vowels.push_back(vowels.at(std::string(1, letter)));
    if (cry.vowels.empty() || cry.pitch.empty() || cry.seconds <= 0 || cry.seconds > 5)
        throw ContentError(origin, "a cry has vowels and a pitch, and lasts up to 5 seconds");
    return cry;
}

Throat ReadThroat(const Json& json, const std::string& origin)
{
    CheckMembers(json, {"theme", "hz", "size", "breath", "rough", "cries"}, origin);
    Throat throat{.hz = json.at("hz")};
    throat.size = json.value("size", throat.size);
    throat.breath = json.value("breath", throat.breath);
    throat.rough = json.value("rough", throat.rough);
    return throat;
}

// Passes evenly through a list. Returns the values on both sides of a place, and the way from one to the other.
template <class T>
std::pair<T, T> Neighbours(const std::vector<T>& list, double share, double& between)
{
    const double place = share * (list.size() - 1);
    const size_t index = std::min(static_cast<size_t>(place), list.size() - 1);
    between = place - index;
    return {list[index], list[std::min(index + 1, list.size() - 1)]};
}

// Goes by the whole sound, because the peaks of a deep or rough voice stand out far.
void SetLoudness(Mono& sound, double volume)
{
    constexpr double Loudness = 0.21; // root mean square of a cry at full scale
    constexpr float Knee = 0.4f;
    constexpr float Ceiling = 0.6f;

    double power = 1e-12;
    for (const float sample : sound)
        power += sample * sample;
    const auto gain = static_cast<float>(volume * Loudness / std::sqrt(power / sound.size()));
    for (float& sample : sound)
        sample = engine::SoftClip(sample * gain, Knee, Ceiling);
}

Mono Render(const Throat& throat, const Cry& cry)
{
    constexpr int32_t FramesPerControl = 32;
    constexpr std::array Loudness = {1.0f, 0.75f, 0.6f};
    constexpr float BandWidth = 110; // Hz

    Mono sound(static_cast<size_t>(cry.seconds * SampleRate));
    std::array<Filter, 3> resonances;
    Filter lips;
    lips.Tune(5500, 1.4f);
    Noise noise;
    const float breath = throat.breath + cry.breath;
    double phase = 0;
    double step = 0;
    float strength = 1;
    for (size_t i = 0; i < sound.size(); ++i) {
        const double share = double(i) / sound.size();
        if (i % FramesPerControl == 0) {
            double between = 0;
            const auto [pitch, nextPitch] = Neighbours(cry.pitch, share, between);
            step = throat.hz * std::lerp(pitch, nextPitch, between) * (1 + 0.01 * noise.Next()) / SampleRate;
            const auto [vowel, nextVowel] = Neighbours(cry.vowels, share, between);
            for (size_t k = 0; k < resonances.size(); ++k) {
                const float hz = std::lerp(vowel[k], nextVowel[k], float(between)) * throat.size;
                resonances[k].Tune(hz, BandWidth / hz);
            }
        }
        phase += step;
        if (phase >= 1) {
            phase -= 1;
            strength = 1 + throat.rough * noise.Next();
        }

        // The vocal folds open slowly and close at once.
        const auto open = static_cast<float>(phase < 0.6 ? phase / 0.6 : 0);
        const float folds = (open * open * (3 - 2 * open) - 0.3f) * strength;
        const float onset = std::max(0.7f - i / (0.05f * SampleRate), 0.0f); // a cry begins like an h
        const float air = lips.Low(std::lerp(folds, noise.Next(), std::min(breath + onset, 1.0f)));
        float voice = 0;
        for (size_t k = 0; k < resonances.size(); ++k)
            voice += resonances[k].Band(air) * Loudness[k];
        const double loudness = std::min({share * cry.seconds / 0.015, 1.0, (1 - share) / 0.45});
        sound[i] = static_cast<float>(voice * loudness);
    }

    SetLoudness(sound, cry.volume);
    return sound;
}

// The cries that stand in a fighter's row: the number of the voice follows the column's name.
struct CryColumn {
    std::string_view cry;
    std::string_view column;
    std::string_view rateColumn; // empty for a voice that is always heard
};

constexpr CryColumn CryColumns[] = {
    {"Damage", "damageVoice", "damageVoiceRate"},
    {"Dead", "deadVoice", "deadVoiceRate"},
    {"Float", "floatVoice", "floatVoiceRate"},
    {"KnockBack", "knockBackVoice", "knockBackVoiceRate"},
    {"KnockDown", "knockDownVoice", "knockDownRate"},
    {"TagIn", "tagInVoice", ""},
    {"Greeting", "getCharacterSound", ""},
};

void FillInColumns(Json& row, const std::string& cry, int32_t number, const std::string& path)
{
    constexpr int32_t Always = 10000;
    for (const CryColumn& each : CryColumns) {
        if (each.cry != cry)
            continue;
        row[fmt::format("{}{:02}", each.column, number)] = path;
        if (!each.rateColumn.empty())
            row[fmt::format("{}{:02}", each.rateColumn, number)] = Always;
    }
}
} // namespace

std::string VoicePath(const std::string& fighter, const std::string& cry, int32_t number)
{
    return fmt::format("Prefabs/SND/voice/{0}/{0}_{1}_{2:02}", fighter, cry, number);
}

void AddVoices(Draft& draft)
{
    const Json voices = draft.ReadJsonFile(VoicesFile);
    CheckMembers(voices, {"vowels", "cries", "fighters"}, VoicesFile);
    for (Draft::Fighter& fighter : draft.fighters) {
        if (!voices.at("fighters").contains(fighter.name))
            continue;
        const std::string origin = fmt::format("{}, {}", VoicesFile, fighter.name);
        AtPlace(origin, [&] {
            const Json& own = voices["fighters"][fighter.name];
            const Throat throat = ReadThroat(own, origin);
            Json cries = voices.at("cries");
            cries.merge_patch(own.value("cries", Json::object()));
            Json& row = draft.FindRow("CharacterTable", "characterIndex", fighter.index);
            row["characterBgm"] = own.value("theme", "");
            for (const auto& [name, list] : cries.items()) {
                int32_t& number = fighter.cryCounts[name];
                for (const Json& json : list) {
                    const Cry cry = ReadCry(json, voices.at("vowels"), origin + ", " + name);
                    const std::string path = VoicePath(fighter.name, name, ++number);
                    draft.AddFile(path + ".wav", [throat, cry] { return WaveFile(Render(throat, cry)); }, origin);
                    FillInColumns(row, name, number, path);
                }
            }
        });
    }
}
} // namespace builder
