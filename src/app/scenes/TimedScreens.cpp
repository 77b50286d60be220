#include "app/scenes/TimedScreens.h"

#include "app/scenes/SceneManager.h"
#include "app/ui/UIManager.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "data/model/match/Multi_DuelModeModel.h"
#include "modes/duel/Controller_Multi_Duel.h"
#include "modes/duel/Scene_Multi_Duel.h"

static bool IsDuelUndecided()
{
    const auto* scene = dynamic_cast<const Scene_Multi_Duel*>(SceneManager::currentScene());
    const Controller_Multi_Duel* duel = scene ? scene->Controller() : nullptr;
    return duel && duel->model->NeedsGameServer();
}

bool IsTimeRunning()
{
    switch (SceneManager::currentSceneType()) {
    case SceneType::Multi_SingleMatchLobby:
    case SceneType::Multi_TeamMatchLobby: return true;
    case SceneType::Multi_Duel: return IsDuelUndecided();
    default: return false;
    }
}

Routine LeaveAfterError(std::function<void()> leave)
{
    const auto isErrorShown = [] {
        return UIManager::Instance->ContainsAtStack(eUIType::P_SystemPopup) ||
               UIManager::Instance->ContainsAtStack(eUIType::P_TimeNotice);
    };
    while (SceneManager::IsEnteringScene() || isErrorShown())
        co_await NextFrame();
    leave();
}
