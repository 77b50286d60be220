#pragma once
#include "core/ids.h"
#include "core/patterns/ComponentSingleton.h"

// Plays the music, effects and voices.
class SoundManager : public ComponentSingleton<SoundManager> {
public:
    void PlayUISound(UISoundFileType type);

    // Plays the clip of that path once it has loaded. Does nothing for an empty path. `source` may be null.
    void PlaySound(std::string_view fullPath, float volume, float delay, AudioSource* source, bool loop = false);
};
