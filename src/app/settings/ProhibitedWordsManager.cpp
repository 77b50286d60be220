#include "app/settings/ProhibitedWordsManager.h"

#include "core/diagnostics/NotBuilt.h"

Routine ProhibitedWordsManager::InitAllowCharacters()
{
    co_return NotBuilt("ProhibitedWordsManager::InitAllowCharacters");
}

void ProhibitedWordsManager::DataPurge()
{
    return NotBuilt("ProhibitedWordsManager::DataPurge");
}
