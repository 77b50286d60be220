#include "lobby/frame/SceneLobby_Screen.h"

// Every screen that is reached from the lobby.
static std::vector<LobbyScreen> Screens()
{
    return {
        // Fighters, their mastery and the account's jewels

        // Profile, ranking and post

        // Achievements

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
