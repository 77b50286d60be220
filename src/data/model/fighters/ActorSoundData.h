#pragma once
#include <string>

namespace GameData {
// One of the voice clips from which a fighter picks a reaction.
struct ActorSoundData {
    std::string Voice;

    // The chance that the clip is heard once it is drawn, in 1/10000. In the draw all clips are equal.
    float Rate = 0;
};
} // namespace GameData
