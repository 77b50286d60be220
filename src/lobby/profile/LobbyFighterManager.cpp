#include "lobby/profile/LobbyFighterManager.h"

#include "core/diagnostics/NotBuilt.h"

std::string LobbyFighterManager::LobbyBGM()
{
    return NotBuilt("LobbyFighterManager::LobbyBGM", std::string());
}
