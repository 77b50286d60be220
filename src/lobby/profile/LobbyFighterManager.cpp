#include "lobby/profile/LobbyFighterManager.h"

#include "core/diagnostics/NotBuilt.h"

std::string LobbyFighterManager::LobbyBGM() const
{
    return NotBuilt("LobbyFighterManager::LobbyBGM", std::string());
}
