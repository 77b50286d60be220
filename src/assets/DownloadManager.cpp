#include "assets/DownloadManager.h"

#include "app/settings/LanguageManager.h"
#include "core/io/PathUtil.h"

std::string DownloadManager::GetTablePath()
{
    return PathUtil::GetStorageFilePath("table/common/");
}

std::string DownloadManager::GetTablePath(LanguageManager_eLanguage)
{
    const std::string language = LanguageManager::GetLanguageName(LanguageManager::LanguageType());
    return PathUtil::GetStorageFilePath("table/lang_" + language + "/");
}

std::string DownloadManager::GetProhibitedTablePath()
{
    return PathUtil::GetStorageFilePath("table/prohibited/");
}
