#include "app/settings/OptionManager.h"

#include "core/diagnostics/NotBuilt.h"

OptionManager* OptionManager::Instance()
{
    static OptionManager instance;
    return &instance;
}

bool OptionManager::GetBool(SettingType) const
{
    return NotBuilt("OptionManager::GetBool", false);
}

void OptionManager::OptionReset(bool)
{
    return NotBuilt("OptionManager::OptionReset");
}

float OptionManager::GetValue(SettingType) const
{
    return NotBuilt("OptionManager::GetValue", 0.0f);
}

void OptionManager::SetFramerate(OptionManager_Framerate)
{
    return NotBuilt("OptionManager::SetFramerate");
}

void OptionManager::SetGraphicOption(float)
{
    return NotBuilt("OptionManager::SetGraphicOption");
}
