#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"
#include "engine/scene/World.h"

#include <memory>

namespace engine {
struct Shelf;

struct TextAsset : Asset {
    std::string bytes;
};

// An asset of type T by name, whatever its letter case. SceneObject gives a template, a component class the component
// on a template's root.
struct Bundle : Asset {
    static Bundle* Open(const std::string& file); // null when it cannot be read
    ~Bundle() override;

    template <class T>
    Ref<T> Load(std::string_view name)
    {
        return dynamic_cast<T*>(Find(name, *TypeOf<Ref<T>>()));
    }

    template <class T>
    std::shared_ptr<Operation> LoadAsync(std::string_view name)
    {
        return FindLater(name, *TypeOf<Ref<T>>());
    }

    std::vector<std::string> AssetNames() const; // whole paths without ending; `Load` takes them too
    void Unload(bool withAssets);                // the bundle itself is gone then

private:
    Object* Find(std::string_view name, const TypeInfo& reference);
    std::shared_ptr<Operation> FindLater(std::string_view name, const TypeInfo& reference);
    std::shared_ptr<Shelf> m_shelf;
};

struct BundleManifest : Asset {
    std::vector<std::string> bundles;
    std::vector<std::string> AllDependencies(std::string_view bundle) const; // direct and indirect, in file order

private:
    friend struct ManifestReader;
    std::vector<std::vector<size_t>> m_needs; // places in `bundles`, for each
};

struct Resources { // what the program ships with

    template <class T>
    static Ref<T> Load(std::string_view path)
    {
        return dynamic_cast<T*>(Find(path, *TypeOf<Ref<T>>()));
    }

    static std::string PackagedFile(std::string_view path); // its place on disk; empty if the path leaves the folder
    static std::shared_ptr<Operation> UnloadUnused();

private:
    static Object* Find(std::string_view path, const TypeInfo& reference);
};
} // namespace engine
