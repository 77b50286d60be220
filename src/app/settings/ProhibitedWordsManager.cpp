#include "app/settings/ProhibitedWordsManager.h"

#include "core/diagnostics/NotBuilt.h"
#include "data/tables/texts/ProhibitedNameTable.h"

Routine ProhibitedWordsManager::InitAllowCharacters()
{
    co_return NotBuilt("ProhibitedWordsManager::InitAllowCharacters");
}

void ProhibitedWordsManager::DataPurge()
{
    TableData::ProhibitedNameTable::DataPurge();
}
