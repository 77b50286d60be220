#include "lobby/home/LobbyPopupManager.h"

#include "core/diagnostics/NotBuilt.h"

void LobbyPopupManager::onLobbyPopup()
{
    return NotBuilt("LobbyPopupManager::onLobbyPopup");
}
