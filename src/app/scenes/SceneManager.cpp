#include "app/scenes/SceneManager.h"

#include "app/settings/LocalPrefsManager.h"
#include "core/diagnostics/NotBuilt.h"
#include "sdk/session/Session.h"

void SceneManager::ResetSession()
{
    LocalPrefsManager::RemoveAll(/*keepAssetBundleData=*/true);
    if (VelquorS::Session* session = VelquorS::Session::Instance())
        session->ResetSession();
}

void SceneManager::ResetSessionAndRestartGame()
{
    ResetSession();
    RestartGame();
}

void SceneManager::RestartGame()
{
    return NotBuilt("SceneManager::RestartGame");
}

void SceneManager::ReflashedUI()
{
    return NotBuilt("SceneManager::ReflashedUI");
}

void SceneManager::ChangeCurrentScene(SceneType)
{
    return NotBuilt("SceneManager::ChangeCurrentScene");
}

bool SceneManager::IsInGameSceneCurrent()
{
    return NotBuilt("SceneManager::IsInGameSceneCurrent", false);
}

bool SceneManager::IsCurrentScene(SceneType)
{
    return NotBuilt("SceneManager::IsCurrentScene", false);
}

void SceneManager::ChangeCurrentSceneStack(SceneType, std::shared_ptr<SceneParam>)
{
    return NotBuilt("SceneManager::ChangeCurrentSceneStack");
}

const ContentGuideBase* SceneManager::CurrentContentGuide()
{
    return NotBuilt("SceneManager::CurrentContentGuide", nullptr);
}

void SceneManager::ChangePreviousScene(SceneType, bool, LoadingTipType, std::shared_ptr<SceneParam>)
{
    return NotBuilt("SceneManager::ChangePreviousScene");
}

void SceneManager::KickUser(bool, bool)
{
    return NotBuilt("SceneManager::KickUser");
}
