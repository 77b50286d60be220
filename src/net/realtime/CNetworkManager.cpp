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
