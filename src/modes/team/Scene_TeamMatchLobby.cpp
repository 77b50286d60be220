#include "modes/team/Scene_TeamMatchLobby.h"

#include "app/scenes/SceneFactory.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "modes/team/Controller_TeamMatchLobby.h"

static const bool s_registersTeamMatchLobby =
    SceneFactory::Register<Scene_TeamMatchLobby>(SceneType::Multi_TeamMatchLobby);

std::shared_ptr<MatchLobbyController> Scene_TeamMatchLobby::MakeController(const MatchLobbyParam& param)
{
    return std::make_shared<Controller_TeamMatchLobby>(param);
}

std::vector<eUIType> Scene_TeamMatchLobby::Views() const
{
    return {eUIType::V_TeamMatchLobby_canvas};
}
