// The steps that make the sounds of sounds.json, and the list of all sounds.
#include "core/text/ToolsTexts.h"
#include "engine/base/Object.h"
#include "engine/base/Strings.h"
#include "peers/content/Steps.h"
#include "peers/content/sound/Tone.h"

#include <algorithm>

namespace peers {
// Leaves room for the music, and for other sounds at the same time.
static sound::Mono WithoutPeaks(sound::Mono samples)
{
    constexpr float HighestSample = 0.55f;
    float highest = 0;
    for (const float sample : samples)
        highest = std::max(highest, std::abs(sample));
    if (highest > HighestSample)
        for (float& sample : samples)
            sample *= HighestSample / highest;
    return samples;
}

void AddSoundEffects(Draft& draft)
{
    const Json sounds = draft.ReadJsonFile("sounds.json");
    for (const auto& [path, json] : sounds.items()) {
        const std::string origin = "sounds.json, " + path;
        std::vector<sound::Tone> layers;
        AtPlace(origin, [&] { layers = sound::ReadTones(json, origin); });
        draft.AddFile(path + ".wav", [layers] { return sound::WaveFile(WithoutPeaks(sound::Render(layers))); }, origin);
    }
}

void AddSoundList(Draft& draft)
{
    Json channels = Json::object();
    for (const auto& [key, asset] : draft.assets)
        if (asset.ending == ".wav")
            channels[std::string(NameOf(Ombrine::Tools::GetSoundSettingTypeByFullPath(asset.path)))].push_back(
                engine::Hash(engine::internal::LowerCase(StemOf(asset.path))));
    draft.AddFile("Prefabs/SND/soundlist.txt", [list = channels.dump()] { return list; }, "the list of sounds");
}
} // namespace peers
