#pragma once
#include "core/ids.h"

// The options that the player sets. They survive a restart of the game.
class OptionManager {
public:
    static OptionManager* Instance();

    float GetValue(SettingType type) const;
    bool GetBool(SettingType type) const;

    void SetGraphicOption(float value);

    // Returns every option to its default, and saves.
    void OptionReset(bool containKeySetting);

    void SetFramerate(OptionManager_Framerate mode);
};
