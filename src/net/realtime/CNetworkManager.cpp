#include "net/realtime/CNetworkManager.h"

#include "core/diagnostics/NotBuilt.h"

bool CNetworkManager::IsConnectingGameServer() const
{
    return NotBuilt("CNetworkManager::IsConnectingGameServer", false);
}

void CNetworkManager::SendInputKey(const NetCommandInputSync&, bool)
{
    return NotBuilt("CNetworkManager::SendInputKey");
}

void CNetworkManager::SendRoundEnd(std::string_view, int32_t, bool, TAV::C2S::Protocol::eROUND_END_REASON, int32_t)
{
    return NotBuilt("CNetworkManager::SendRoundEnd");
}

bool CNetworkManager::is_connected(SERVER_GROUP) const
{
    return NotBuilt("CNetworkManager::is_connected", false);
}

bool CNetworkManager::is_socketConnected(SERVER_GROUP) const
{
    return NotBuilt("CNetworkManager::is_socketConnected", false);
}

bool CNetworkManager::is_connectedUDP(SERVER_GROUP) const
{
    return NotBuilt("CNetworkManager::is_connectedUDP", false);
}

void CNetworkManager::connect(const std::string&, int32_t, SERVER_GROUP)
{
    return NotBuilt("CNetworkManager::connect");
}

bool CNetworkManager::disconnect(SERVER_GROUP)
{
    return NotBuilt("CNetworkManager::disconnect", false);
}

void CNetworkManager::ConnectGameServer(const std::string&, int32_t)
{
    return NotBuilt("CNetworkManager::ConnectGameServer");
}

void CNetworkManager::ConnectGameServer_UDP(const std::string&, int32_t)
{
    return NotBuilt("CNetworkManager::ConnectGameServer_UDP");
}

void CNetworkManager::DisconnectGameServer()
{
    return NotBuilt("CNetworkManager::DisconnectGameServer");
}

void CNetworkManager::SetReconnectEnable(SERVER_GROUP, bool)
{
    return NotBuilt("CNetworkManager::SetReconnectEnable");
}
