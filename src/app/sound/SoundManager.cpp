#include "app/sound/SoundManager.h"

#include "core/diagnostics/NotBuilt.h"

void SoundManager::PlayUISound(UISoundFileType)
{
    return NotBuilt("SoundManager::PlayUISound");
}

void SoundManager::PlaySound(std::string_view, float, float, AudioSource*, bool)
{
    return NotBuilt("SoundManager::PlaySound");
}
