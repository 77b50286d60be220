#pragma once
#include <string>
#include <string_view>

namespace AssetBundles {
// Names of platforms, bundles and assets, and the clearing of what was downloaded.
struct Utility {
    // The two halves of a path.
    struct Split {
        std::string bundleName;
        std::string assetName;
    };

    // The name under which the bundles of the running platform are kept, such as "Android".
    static std::string GetPlatformName();

    // `platform` is spelled like Device::platform. Returns an empty text for a platform without bundles.
    static std::string GetPlatformForAssetBundles(std::string_view platform);

    // Joins the bundle's name, in lower case, and the asset's name.
    static std::string GetFullName(std::string_view assetName, std::string_view bundleName);

    // The folder of a path.
    static std::string GetAssetBundleName(std::string_view path);

    // The file name of a path, without its extension.
    static std::string GetAssetName(std::string_view path);

    static Split SplitBundleName(std::string_view path);

    // Like SplitBundleName, but the asset's name keeps its extension. Nothing calls this yet.
    static Split SplitBundleFileName(std::string_view path);

    // Deletes all that can be deleted below the folder. The folder itself stays.
    static void EmptyAllFilesAndDirectories(const std::string& folder);

    // Deletes the table packs. With `resetVersion` their versions are forgotten too.
    static void ClearTableDownloads(bool resetVersion);

    static void ClearCDNImageCaches();

    // Asks the player, and runs cacheClear on OK.
    static void ShowCacheClearPopup(std::string title, std::string message);

    // Deletes every downloaded bundle, table and picture, and asks the player to restart.
    static void cacheClear();

    // Does all that cacheClear does after it has removed the bundles.
    static void FinishCacheClear();

    // Restarts the game.
    static void ButtonHandler();

    // Nothing calls this yet.
    static std::string ReplaceLastOccurrence(std::string source, std::string_view find, std::string_view replace);
};
} // namespace AssetBundles
