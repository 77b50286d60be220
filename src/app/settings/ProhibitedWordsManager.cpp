#include "app/settings/ProhibitedWordsManager.h"

#include "core/diagnostics/NotBuilt.h"

void ProhibitedWordsManager::DataPurge()
{
    return NotBuilt("ProhibitedWordsManager::DataPurge");
}
