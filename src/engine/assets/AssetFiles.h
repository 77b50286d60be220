#pragma once
#include "engine/base/Object.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {
// A file that an asset is made from.
struct AssetFile {
    // The path without the extension, such as "Prefabs/Common/Close".
    std::string path;

    // The extension with its dot, such as ".json".
    std::string ending;

    // The index of the file's entry in its archive, and the unpacked size in bytes. Files of a folder leave both at 0.
    uint64_t archiveIndex = 0;
    uint64_t size = 0;

    // The asset is null until somebody loads it, and again after it is destroyed.
    Ref<Object> asset;

    // The files of the assets that this asset refers to. While this asset is in use, so are they.
    std::vector<std::weak_ptr<AssetFile>> dependencies;

    // Returns the last part of the path.
    std::string_view Name() const;
};

using AssetFilePtr = std::shared_ptr<AssetFile>;

// A source of asset files, indexed by path and by name: either the folder of resources or the archive of a bundle.
struct Shelf {
    virtual ~Shelf() = default;

    // Returns the file's bytes. When the file is damaged or unreadable, logs that and returns nothing.
    virtual std::optional<std::string> Read(const AssetFile& file) = 0;

    void Add(AssetFile file);

    // Finds the files with this path, ignoring letter case. There are several when only their extensions differ.
    std::vector<AssetFilePtr> ByPath(std::string_view path) const;

    // Finds the files whose path has the same last part as `name`, ignoring letter case.
    // Those whose whole path matches come first.
    std::vector<AssetFilePtr> ByName(std::string_view name) const;

    // All files, in the order in which they were added.
    std::vector<AssetFilePtr> files;

    // The Bundle that owns this shelf, or null for a folder.
    Ref<Object> bundle;

private:
    // Maps a key in lower case to positions in `files`.
    using Index = std::unordered_multimap<std::string, size_t>;

    // Returns the files that the index holds under this key, in the order in which they were added.
    std::vector<AssetFilePtr> Lookup(const Index& index, std::string_view key) const;

    Index m_indexByPath;
    Index m_indexByName;
};

// Reads a zip archive into memory. Returns null when the file can't be read. Also returns null, and logs the reason,
// when the file is no archive or the names, the count or the unpacked sizes of its entries are unsound.
std::shared_ptr<Shelf> OpenArchive(const std::string& file);

// Lists all files below a folder, as they are now. A missing folder gives an empty shelf.
std::shared_ptr<Shelf> OpenFolder(const std::string& folder);
} // namespace engine
