#include "app/scenes/SceneManager.h"

#include "core/diagnostics/NotBuilt.h"

void SceneManager::RestartGame()
{
    return NotBuilt("SceneManager::RestartGame");
}
