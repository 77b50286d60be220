#include "assets/AssetBundleDownloader.h"

#include "core/diagnostics/NotBuilt.h"

void AssetBundleDownloader::DownloadAsync()
{
    return NotBuilt("AssetBundleDownloader::DownloadAsync");
}

bool AssetBundleDownloader::IsDone() const
{
    return NotBuilt("AssetBundleDownloader::IsDone", true);
}

std::string AssetBundleDownloader::Hash() const
{
    return NotBuilt("AssetBundleDownloader::Hash", std::string());
}
