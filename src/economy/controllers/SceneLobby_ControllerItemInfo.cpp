#include "economy/controllers/SceneLobby_ControllerItemInfo.h"

#include "app/scenes/SceneManager.h"
#include "core/ids/scenes.h"

void SceneLobby_ControllerItemInfo::Open(int64_t assetId)
{
    auto argument = std::make_shared<ControllerParam>();
    argument->AssetId = assetId;
    SceneManager::ChangeCurrentScene(SceneType::Lobby_ControllerItemInfo, /*loadingImage=*/false, LoadingTipType::None,
                                     std::move(argument));
}
