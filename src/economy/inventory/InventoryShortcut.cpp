#include "economy/inventory/InventoryShortcut.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"
#include "data/model/rewards/ShortCutData.h"
#include "economy/inventory/SceneLobby_Inventory.h"

#include <algorithm>

void InventoryShortcut::ShortCut(const GameData::ShortCutData& target)
{
    auto argument = std::make_shared<SceneLobby_Inventory::InventoryParam>();
    argument->Tab = std::max(target.SubIndex(), 0); // without a sub-index it is -1
    SceneManager::ChangeCurrentScene(SceneType::Lobby_Inventory, /*loadingImage=*/false, LoadingTipType::None,
                                     std::move(argument));
}
