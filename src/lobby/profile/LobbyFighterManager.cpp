#include "lobby/profile/LobbyFighterManager.h"

#include "core/diagnostics/NotBuilt.h"

std::string LobbyFighterManager::LobbyBGM()
{
    return NotBuilt("LobbyFighterManager::LobbyBGM", std::string());
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighter(int32_t)
{
    return NotBuilt("LobbyFighterManager::IsFirstAcquireLobbyFighter", true);
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighterBg(int32_t)
{
    return NotBuilt("LobbyFighterManager::IsFirstAcquireLobbyFighterBg", true);
}

bool LobbyFighterManager::IsFirstAcquireLobbyFighterVoice(int32_t)
{
    return NotBuilt("LobbyFighterManager::IsFirstAcquireLobbyFighterVoice", true);
}

bool LobbyFighterManager::IsFirstAcquireLobbyBGM(int32_t)
{
    return NotBuilt("LobbyFighterManager::IsFirstAcquireLobbyBGM", true);
}

void LobbyFighterManager::UpdateData(std::span<const LobbyFighterInfo>)
{
    return NotBuilt("LobbyFighterManager::UpdateData");
}

void LobbyFighterManager::Initialize()
{
    return NotBuilt("LobbyFighterManager::Initialize");
}
