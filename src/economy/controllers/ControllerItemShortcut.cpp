#include "economy/controllers/ControllerItemShortcut.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"

void ControllerItemShortcut::ShortCut(const GameData::ShortCutData&)
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby_ControllerItem);
}
