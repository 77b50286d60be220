#include "net/web/NetworkManagerWEB.h"

#include "core/diagnostics/NotBuilt.h"
#include "net/NetworkManager.h"

REGISTER(NetworkManagerWEB);

NetworkManagerWEB* NetworkManager::WEB()
{
    return NetworkManagerWEB::Instance();
}

void NetworkManagerWEB::ProcessLoginDuplication()
{
    return NotBuilt("NetworkManagerWEB::ProcessLoginDuplication");
}

bool NetworkManagerWEB::IsRequestLock() const
{
    return NotBuilt("NetworkManagerWEB::IsRequestLock", false);
}
