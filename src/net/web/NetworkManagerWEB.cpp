#include "net/web/NetworkManagerWEB.h"

#include "net/NetworkManager.h"

REGISTER(NetworkManagerWEB);

NetworkManagerWEB* NetworkManager::WEB()
{
    return NetworkManagerWEB::Instance();
}
