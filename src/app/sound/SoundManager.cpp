#include "app/sound/SoundManager.h"

#include "core/diagnostics/NotBuilt.h"

void SoundManager::PlayUISound(UISoundFileType)
{
    return NotBuilt("SoundManager::PlayUISound");
}
