#include "net/NetworkManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "engine/base/Reset.h"

static SecureKey s_dataTableKey;
static SecureKey s_localizingTableKey;

static const bool s_resetsTableKeys = OnReset([] {
    s_dataTableKey = {};
    s_localizingTableKey = {};
});

const SecureKey& NetworkManager::DataTable()
{
    return s_dataTableKey;
}

const SecureKey& NetworkManager::LocalizingTable()
{
    return s_localizingTableKey;
}

void NetworkManager::SetDataTable(SecureKey key)
{
    s_dataTableKey = std::move(key);
}

void NetworkManager::SetLocalizingTable(SecureKey key)
{
    s_localizingTableKey = std::move(key);
}

void NetworkManager::AddRetry(std::function<void()>)
{
    return NotBuilt("NetworkManager::AddRetry");
}

void NetworkManager::SendRetryListAll()
{
    return NotBuilt("NetworkManager::SendRetryListAll");
}
