#include "app/services/LocalPushManager.h"

#include "core/diagnostics/NotBuilt.h"

void LocalPushManager::RefreshLocalPush(SettingType)
{
    return NotBuilt("LocalPushManager::RefreshLocalPush");
}
