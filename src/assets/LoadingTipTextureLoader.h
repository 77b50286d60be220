#pragma once
#include "app/widgets/UITextureLoader.h"

// Loads banners from the delivery network. No loading screen asks for its picture here. All loaders share the textures
// in memory and the files on disk, which are fetched again only when the server has a newer one.
class LoadingTipTextureLoader : public UITextureLoader::ICustomTextureLoader {
public:
    using SetTexure = std::function<void(Texture*)>;

    LoadingTipTextureLoader(bool isBanner, bool usingUniqueURL) : m_options{isBanner, usingUniqueURL} {}

    Place GetPath(std::string_view textureName) const override;

    // The routine may outlive the loader.
    Routine LoadTexture(std::string name, std::string path) override;

    Texture* GetTexture(std::string_view name, std::string_view path) const override;

    // A path that is no whole address lies on the delivery network.
    static std::string GetURL(std::string_view path);

    // Loads of one address share one request, which goes on when the routine is stopped. After a failure `loaded` gets
    // null for a banner, and otherwise the default picture.
    Routine LoadTextureWithCaching(std::string url, std::string cacheName, SetTexure loaded);

    // With `abortLoads` those who wait hear nothing. With `clearChecked` the server is asked again about every file.
    static void DisposeCacheAll(bool abortLoads, bool clearChecked);
    static void DisposeCache(bool banners);

    // Where the files lie, and the index of their modification dates.
    static std::string Folder();
    static std::string IndexFile();

private:
    struct Options {
        bool isBanner = false;
        bool usingUniqueURL = false;
    };

    static Routine Load(Options options, std::string url, std::string cacheName, SetTexure loaded);
    static Routine Fetch(Options options, std::string url, std::string cacheName);

    Options m_options;
};
