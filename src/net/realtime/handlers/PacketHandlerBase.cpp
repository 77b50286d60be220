#include "net/realtime/handlers/PacketHandlerBase.h"

#include "net/realtime/CNetworkManager.h"

void PacketHandlerBase::BecomeContentHandler()
{
    CNetworkManager::Instance()->SetContentsPacketHandler(this, m_group);
}

void PacketHandlerBase::RegistHandler()
{
    CNetworkManager::Instance()->AddPacketHandler(this, m_group);
}

void PacketHandlerBase::UnregistHandler()
{
    if (CNetworkManager::IsInstantiated())
        CNetworkManager::Instance()->RemovePacketHandler(this, m_group);
}
