#include "net/NetworkManager.h"

#include "core/NotBuilt.h"

SecureKey NetworkManager::DataTable()
{
    return NotBuilt("NetworkManager::DataTable", SecureKey());
}
