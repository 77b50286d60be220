#pragma once
#include <string>

namespace GameData {
// One of the voice clips from which a fighter picks a reaction.
struct ActorSoundData {
    std::string Voice;

    // The clip's weight in the draw.
    float Rate = 0;
};
} // namespace GameData
