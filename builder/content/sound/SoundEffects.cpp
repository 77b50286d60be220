// The steps that make the sounds of sounds.json, and the list of all sounds.
#include "builder/content/Steps.h"
#include "builder/content/sound/Tone.h"
#include "core/ids/settings.h"
#include "core/text/ToolsTexts.h"
#include "engine/base/Object.h"
#include "engine/base/Strings.h"

#include <algorithm>

namespace builder {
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
    for (const auto& [key, asset] : draft.assets) {
        // A sound that lies elsewhere is played on the channel that its caller chooses.
        const SettingType channel = Ombrine::Tools::GetSoundSettingTypeByFullPath(asset.path);
        if (asset.ending == ".wav" && channel != SettingType::NONE)
            channels[std::string(NameOf(channel))].push_back(
                engine::Hash(engine::internal::LowerCase(StemOf(asset.path))));
    }

    // The client reads its own copy until the first lobby.
    for (const char* file : {"Prefabs/SND/soundlist.txt", "Resources/sound/soundlist.txt"})
        draft.AddFile(file, [list = channels.dump()] { return list; }, "the list of sounds");
}
} // namespace builder
