#pragma once
// Where assets come from: the packaged folder and open bundles, each a shelf of files that become assets on demand.
#include "engine/base/Object.h"

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {
// A file that an asset is made from, and the asset once somebody asked for it.
struct AssetFile {
    std::string path, ending;     // "Prefabs/Common/Close", ".json"
    uint64_t place = 0, size = 0; // in its archive
    Ref<Object> asset;
    std::vector<std::weak_ptr<AssetFile>> needs; // whose assets this one names
    std::string_view Name() const;               // the last part of its path
};

using AssetFilePtr = std::shared_ptr<AssetFile>;

struct Shelf {
    virtual ~Shelf() = default;
    virtual std::optional<std::string> Read(const AssetFile& file) = 0; // none: damaged; the reason is logged

    void Add(AssetFile file);
    std::vector<AssetFilePtr> ByPath(std::string_view path) const; // several: of different kinds
    std::vector<AssetFilePtr> ByName(std::string_view name) const; // by the last part; a whole path comes first
    std::vector<AssetFilePtr> files;
    Ref<Object> bundle; // whose it is

private:
    using Index = std::unordered_multimap<std::string, size_t>; // in lower case
    std::vector<AssetFilePtr> Found(const Index& index, std::string_view key) const;
    Index m_paths, m_names;
};

// A zip archive in memory. Null, with a line in the log, unless all names, counts and sizes in it are sound.
std::shared_ptr<Shelf> OpenArchive(const std::string& file);
// All files below a folder.
std::shared_ptr<Shelf> OpenFolder(const std::string& folder);
} // namespace engine
