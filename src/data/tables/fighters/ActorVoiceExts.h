#pragma once
#include "data/model/fighters/ActorSoundData.h"

#include <initializer_list>
#include <string_view>
#include <utility>
#include <vector>

namespace TableData {
// Builds the lists from which a fighter draws its reaction voices. A rate is the chance of playing, in 1/10000.
struct ActorVoiceExts {
    // Adds nothing when the voice is empty or the rate is 0.
    static void AddVoice(std::vector<GameData::ActorSoundData>& list, std::string_view voice, float rate);

    // Calls AddVoice for each pair of voice and rate.
    static std::vector<GameData::ActorSoundData> CreateList(
        std::initializer_list<std::pair<std::string_view, int32_t>> voices);
};
} // namespace TableData
