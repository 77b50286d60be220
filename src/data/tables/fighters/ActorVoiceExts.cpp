#include "data/tables/fighters/ActorVoiceExts.h"

namespace TableData {
void ActorVoiceExts::AddVoice(std::vector<GameData::ActorSoundData>& list, std::string_view voice, float rate)
{
    if (rate != 0 && !voice.empty())
        list.push_back({std::string(voice), rate});
}

std::vector<GameData::ActorSoundData> ActorVoiceExts::CreateList(
    std::initializer_list<std::pair<std::string_view, int32_t>> voices)
{
    std::vector<GameData::ActorSoundData> list;
    for (const auto& [voice, rate] : voices)
        AddVoice(list, voice, static_cast<float>(rate));
    return list;
}
} // namespace TableData
