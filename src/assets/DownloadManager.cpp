#include "assets/DownloadManager.h"

#include "core/io/PathUtil.h"

std::string DownloadManager::GetTablePath()
{
    return PathUtil::GetStorageFilePath("table/common/");
}
