#pragma once
#include <string>

// One of the sounds from which a hit's sound is drawn.
struct RandomClip {
    float volume = 1;

    // An entry is not drawn again until all the others have been.
    bool isUsed = false;

    std::string FullPath;

    // Is empty when the entry has no sound of its own for critical hits.
    std::string CriticalFullPath;

    std::string SoundGroupName;

    // Is empty in the group's default entries.
    std::string MaterialType;
};
