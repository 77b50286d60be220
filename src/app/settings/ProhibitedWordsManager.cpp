#include "app/settings/ProhibitedWordsManager.h"

#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "core/diagnostics/NotBuilt.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/ProhibitedNameTable.h"

void ProhibitedWordsManager::ApplyLanguage()
{
    const std::string language = LanguageManager::GetLanguageName(LocalPrefsManager::GameLanguage());
    TableData::TableReflection::SetTableAlias(TableData::ProhibitedNameTable::Raw(), language + "_words");
}

Routine ProhibitedWordsManager::InitAllowCharacters()
{
    co_return NotBuilt("ProhibitedWordsManager::InitAllowCharacters");
}

void ProhibitedWordsManager::DataPurge()
{
    TableData::ProhibitedNameTable::DataPurge();
}
