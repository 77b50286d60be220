#include "app/scenes/SceneManager.h"

#include "core/diagnostics/NotBuilt.h"

void SceneManager::RestartGame()
{
    return NotBuilt("SceneManager::RestartGame");
}

bool SceneManager::IsInGameSceneCurrent()
{
    return NotBuilt("SceneManager::IsInGameSceneCurrent", false);
}

bool SceneManager::IsCurrentScene(SceneType)
{
    return NotBuilt("SceneManager::IsCurrentScene", false);
}
