#include "economy/controllers/ControllerItemShortcut.h"

#include "app/scenes/SceneManager.h"

void ControllerItemShortcut::ShortCut(const GameData::ShortCutData&)
{
    SceneManager::ChangeCurrentScene(SceneType::Lobby_ControllerItem);
}
