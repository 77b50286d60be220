#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/scene/World.h"

#include <map>
#include <memory>

namespace engine {
struct Shelf;

// The unchanged contents of a file that the engine has no reader for.
struct TextAsset : Asset {
    std::string bytes;
};

// An open zip archive of assets. The engine owns the bundle and its assets; hold them in a Ref.
struct Bundle : Asset {
    // Reads the whole archive into memory, where it stays until Unload. Returns null when the file can't be read, or
    // when the names, the count or the unpacked sizes of its entries are unsound.
    static Bundle* Open(const std::string& file);

    ~Bundle() override;

    // Loads an asset at once, or returns the one that is loaded already. `name` is the last part of its path or the
    // whole path, without the extension and in any letter case.
    // With SceneObject as T the result is a template; with a component class it is that component on a template's root.
    // When the asset is missing, damaged or of another type, the result is null. A template is then generated, if a
    // class has registered its name.
    template <class T>
    Ref<T> Load(std::string_view name)
    {
        return dynamic_cast<T*>(Find(name, *TypeOf<Ref<T>>()));
    }

    // Does the work of Load at the start of the next frame. The operation always finishes; its result is null where
    // that of Load would be, and when the bundle was unloaded meanwhile.
    template <class T>
    std::shared_ptr<Operation> LoadAsync(std::string_view name)
    {
        return FindLater(name, *TypeOf<Ref<T>>());
    }

    // Returns the whole path of every asset, without the extension. Only tests call this.
    std::vector<std::string> AssetNames() const;

    // Closes and destroys the bundle. Without `withAssets`, the assets that were loaded from it stay alive.
    // With `withAssets` they are destroyed too, except those that a field of a live component or another loaded asset
    // still refers to. Those go with a later Resources::UnloadUnused.
    void Unload(bool withAssets);

private:
    Object* Find(std::string_view name, const TypeInfo& reference);
    std::shared_ptr<Operation> FindLater(std::string_view name, const TypeInfo& reference);

    // The archive's files. Null once the bundle is unloaded.
    std::shared_ptr<Shelf> m_shelf;
};

// The list of all bundles and their dependencies. It is the asset named "AssetBundleManifest", a JSON object:
//
//     {"bundle": ["what it needs"], "pack.zip": {"bundle in the pack": ["what it needs"]}}
struct BundleManifest : Asset {
    // What is downloaded ahead of play: the packs, and the bundles that lie in none.
    std::vector<std::string> bundles;

    // Returns the direct and indirect dependencies in the order of the manifest, never including the bundle itself.
    // Letter case is ignored. An unknown bundle has none.
    std::vector<std::string> AllDependencies(std::string_view bundle) const;

private:
    friend struct ManifestReader;

    struct Entry {
        std::string name;

        // The direct dependencies, as indices into `m_entries`.
        std::vector<size_t> dependencies;
    };

    // All bundles, also those in packs.
    std::vector<Entry> m_entries;

    // The index of each entry, by its name in lower case.
    std::map<std::string, size_t, std::less<>> m_indexByName;
};

// The assets and files that the program ships with, in the folder Application::Options::content.
struct Resources {
    // Works like Bundle::Load, but `path` must be the whole path below the folder "resources".
    // The asset stays loaded until it is destroyed.
    template <class T>
    static Ref<T> Load(std::string_view path)
    {
        return dynamic_cast<T*>(Find(path, *TypeOf<Ref<T>>()));
    }

    // Returns where a file of the content folder lies on disk, whatever the letter case of `path`. The file need not
    // exist. The result is empty when the path leads out of the folder.
    static std::string PackagedFile(std::string_view path);

    // At the start of the next frame, destroys the assets that Bundle::Unload(true) had to spare and that are no longer
    // in use. Assets that the program created are never collected: they live until they are destroyed.
    static std::shared_ptr<Operation> UnloadUnused();

private:
    static Object* Find(std::string_view path, const TypeInfo& reference);
};
} // namespace engine
