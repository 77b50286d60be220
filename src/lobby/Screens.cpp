#include "lobby/achievements/Controller_Achievement.h"
#include "lobby/frame/SceneLobby_Screen.h"

// Every screen that is reached from the lobby.
static std::vector<LobbyScreen> Screens()
{
    return {
        // Fighters, their mastery and the account's jewels

        // Profile, ranking and post

        // Achievements
        {SceneType::Achievement,
         Make<Controller_Achievement>,
         {.views = {eUIType::V_Achievement_canvas},
          .title = "System.TopMenuText.Achievement.Name",
          .help = Controller_Achievement::ACHIEVEMENT_HELPINDEX,
          .music = BGMFileType::Lobby_Archivement}},

        // Shop

        // Exchanges

        // Inventory and gacha

        // Controllers
    };
}

static const bool s_registersScreens = [] {
    for (const LobbyScreen& screen : Screens())
        SceneLobby_Screen::Register(screen);
    return true;
}();
