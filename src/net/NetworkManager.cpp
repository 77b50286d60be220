#include "net/NetworkManager.h"

#include "core/diagnostics/NotBuilt.h"

SecureKey NetworkManager::DataTable()
{
    return NotBuilt("NetworkManager::DataTable", SecureKey());
}
