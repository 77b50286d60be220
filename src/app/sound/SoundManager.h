#pragma once
#include "core/ids.h"
#include "core/patterns/ComponentSingleton.h"

// Plays the music, effects and voices.
class SoundManager : public ComponentSingleton<SoundManager> {
public:
    void PlayUISound(UISoundFileType type);
};
