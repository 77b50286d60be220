#include "modes/single/Scene_SingleMatchLobby.h"

#include "app/scenes/SceneFactory.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "modes/single/Controller_SingleMatchLobby.h"

static const bool s_registersSingleMatchLobby =
    SceneFactory::Register<Scene_SingleMatchLobby>(SceneType::Multi_SingleMatchLobby);

std::shared_ptr<MatchLobbyController> Scene_SingleMatchLobby::MakeController(const MatchLobbyParam& param)
{
    return std::make_shared<Controller_SingleMatchLobby>(param, *this);
}

std::vector<eUIType> Scene_SingleMatchLobby::Views() const
{
    return {eUIType::V_SingleMatchReady_canvas, eUIType::V_SingleMatchLobby_canvas};
}
