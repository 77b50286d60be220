#pragma once
#include "engine/scene/Routine.h"

#include <array>
#include <functional>
#include <string>
#include <string_view>

// Looks after the four bundles that ship with the application, so that the first screens work before any download.
// They are copied into local storage beside the downloaded ones, where the delivery network may replace them.
class ResourcesAssetsLoader {
public:
    // Both are null when the bundle does not open.
    struct ManifestAndBundle {
        BundleManifest* manifest = nullptr;
        Bundle* bundle = nullptr;
    };

    // The folders of the built-in assets, and the names of their bundles. The builder ships those that are listed in
    // builder/content/Bundles.cpp, so a new one belongs there too.
    static constexpr std::array<std::string_view, 4> ResourcesAssetsBundles = {
        "ResourcesAssets/BuiltinTable", "ResourcesAssets/Font", "ResourcesAssets/Shaders", "ResourcesAssets/UI"};
    static constexpr std::array<std::string_view, 4> ResourcesAssetsBundleName = {
        "resourcesassets_builtintable", "resourcesassets_font", "resourcesassets_shaders", "resourcesassets_ui"};

    // Under this key the list of local bundles keeps the first three numbers of the version that was copied last.
    static constexpr std::string_view EMBED_BUNDLE_VERSION = "$EmbedBundleVersion";

    // Copies all built-in bundles for a new version of the application, and otherwise the damaged ones. Then runs the
    // first phase of the AssetBundleManager.
    static Routine Init();

    // Copies each bundle for which `isPresent` answers false. One that the application lacks is skipped.
    static void ExtractAllAssets(const std::function<bool(std::string_view bundleName)>& isPresent);

    // Lets the delivery network replace the built-in bundles, and reads the built-in tables again if it did.
    static Routine DownloadNew();

    // Loads the texts of the first screens, and the characters that names may contain.
    static Routine LoadBuiltinTables();

    // Opens a manifest bundle among the application's own files.
    static ManifestAndBundle LoadAssetBundleManifest(const std::string& bundleName, std::string_view assetName);

    static bool IsResourcesAssetsBundle(std::string_view bundleName);

    // Unloads the bundles that this class has opened, with their assets.
    static void UnloadAll();

    // Where a file of the application, or one of its bundles, lies on disk.
    static std::string GetSteamingAssetsPath(std::string_view path);
    static std::string GetStreamingAssetbundlePath(std::string_view bundleName);

private:
    static void ExtractAsset(const std::string& bundleName);
    static void SaveBundleToFile(const std::string& bundleName, std::string_view bytes);
    static Routine ReportFullDisk(bool wasFullBefore);
    static Bundle* CheckPool(const std::string& bundleName, const std::string& file);
};
