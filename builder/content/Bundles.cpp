#include "builder/content/Bundles.h"

#include "builder/content/Draft.h"
#include "builder/content/Zip.h"
#include "core/io/BinaryUtil.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <set>
#include <thread>

#include <fmt/format.h>

namespace builder {
namespace {
const std::string ManifestBundleName = "android";

struct Pack {
    std::string name;

    // How the names of its bundles begin.
    std::string_view start;
};

// A bundle goes into the first pack that fits. The client unpacks three at the same time.
const Pack Packs[] = {{"ui.zip", "prefabs_ui_data_"}, {"sounds.zip", "prefabs_snd_"}, {"game.zip", ""}};

// These ship with the program. The client has the same list in ResourcesAssetsLoader.h.
constexpr const char* BuiltInBundles[] = {"resourcesassets_builtintable", "resourcesassets_font",
                                          "resourcesassets_shaders", "resourcesassets_ui"};

// Each asset below these folders has a bundle of its own. AssetBundleManager::IsSplitedBundle has the same list.
constexpr std::string_view SplitFolders[] = {"prefabs/ui_data/ui_game", "prefabs/ui_data/canvas_game",
                                             "prefabs/ui_data/canvas_unit", "prefabs/spinecharacter",
                                             "prefabs/snd/bgm"};

// Maps every bundle to the bundles that its assets refer to.
using BundleNeeds = std::map<std::string, std::set<std::string>>;

std::string FolderOfAsset(const std::string& path)
{
    const size_t slash = path.rfind('/');
    return slash == path.npos ? "" : path.substr(0, slash);
}

// Returns null for a mesh or an icon of the engine, such as "Box".
const Draft::Asset* ReferredAsset(const Draft& draft, const std::string& path, const std::string& origin)
{
    const std::string folder = FolderOfAsset(path);
    if (folder.empty() || folder == "Icons")
        return nullptr;
    if (const Draft::Asset* asset = draft.FindAsset(path))
        return asset;
    const Draft::Asset* atlas = draft.FindAsset(folder);
    if (atlas && (atlas->json.contains("sprites") || atlas->json.contains("icons")))
        return atlas;
    throw ContentError(origin, fmt::format("@{} leads nowhere", path));
}

void CollectReferredAssets(const Draft& draft, const Json& json, const std::string& origin,
                           std::set<const Draft::Asset*>& found)
{
    if (json.is_structured())
        for (const Json& part : json)
            CollectReferredAssets(draft, part, origin, found);
    if (!json.is_string() || !json.get_ref<const std::string&>().starts_with('@'))
        return;
    if (const Draft::Asset* asset = ReferredAsset(draft, json.get<std::string>().substr(1), origin))
        found.insert(asset);
}

void CheckReferences(const Draft& draft, const Json& json, const std::string& origin)
{
    std::set<const Draft::Asset*> referred;
    CollectReferredAssets(draft, json, origin, referred);
}

std::set<const Draft::Asset*> AssetsOfBuiltInScenes(const Draft& draft)
{
    std::set<const Draft::Asset*> waiting;
    for (const auto& [name, trees] : draft.builtinScenes)
        CollectReferredAssets(draft, trees, "scenes/" + name + ".json", waiting);
    std::set<const Draft::Asset*> found;
    while (!waiting.empty()) {
        const Draft::Asset* asset = waiting.extract(waiting.begin()).value();
        if (found.insert(asset).second)
            CollectReferredAssets(draft, asset->json, asset->origin, waiting);
    }
    return found;
}

BundleNeeds FindBundleNeeds(const Draft& draft)
{
    BundleNeeds needs;
    for (const char* bundle : BuiltInBundles)
        needs[bundle];
    for (const auto& [key, asset] : draft.assets) {
        std::set<const Draft::Asset*> referred;
        CollectReferredAssets(draft, asset.json, asset.origin, referred);
        std::set<std::string>& needed = needs[asset.bundle];
        for (const Draft::Asset* other : referred)
            if (other->bundle != asset.bundle)
                needed.insert(other->bundle);
    }
    return needs;
}

bool IsBuiltIn(std::string_view bundle)
{
    return std::ranges::find(BuiltInBundles, bundle) != std::end(BuiltInBundles);
}

const Pack& PackOf(std::string_view bundle)
{
    return *std::ranges::find_if(Packs, [&](const Pack& pack) { return bundle.starts_with(pack.start); });
}

std::string ManifestBundle(const BundleNeeds& needs)
{
    Json manifest = Json::object();
    for (const auto& [bundle, needed] : needs) {
        if (IsBuiltIn(bundle))
            manifest[bundle] = needed;
        else
            manifest[PackOf(bundle).name][bundle] = needed;
    }
    return Zip({{"AssetBundleManifest.json", manifest.dump()}}, Packing::Stored);
}

std::string BytesOfAsset(const Draft::Asset& asset)
{
    return asset.make ? asset.make() : asset.json.dump();
}

std::string WriteBundle(const Draft& draft, const std::string& bundle)
{
    FileMap entries;
    for (const auto& [key, asset] : draft.assets)
        if (asset.bundle == bundle)
            entries[asset.path + asset.ending] = BytesOfAsset(asset);
    return Zip(entries, Packing::Stored);
}

// Uses all cores, because rendering the music takes long.
FileMap WriteBundles(const Draft& draft, const BundleNeeds& needs)
{
    FileMap files;
    std::vector<FileMap::value_type*> slots;
    for (const auto& [bundle, needed] : needs)
        slots.push_back(&*files.try_emplace(bundle).first);

    std::atomic<size_t> next = 0;
    const auto work = [&] {
        for (size_t i = next++; i < slots.size(); i = next++)
            slots[i]->second = WriteBundle(draft, slots[i]->first);
    };
    std::vector<std::future<void>> workers;
    for (uint32_t i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i)
        workers.push_back(std::async(std::launch::async, work));
    for (std::future<void>& worker : workers)
        worker.get();
    return files;
}
} // namespace

std::string BundleOfAsset(const std::string& path)
{
    const std::string lower = engine::internal::LowerCase(path);
    const bool isSplit = std::ranges::any_of(SplitFolders, [&](auto folder) { return lower.starts_with(folder); });
    std::string bundle = isSplit ? lower : FolderOfAsset(lower);
    std::ranges::replace(bundle, '/', '_');
    return bundle;
}

std::string BundleOfScene(const std::string& name)
{
    return "bg_" + engine::internal::LowerCase(name);
}

FileMap ApplicationFiles(const Draft& draft)
{
    FileMap files;
    files["assetbundles/" + ManifestBundleName] = ManifestBundle(FindBundleNeeds(draft));
    for (const std::string bundle : BuiltInBundles)
        files["assetbundles/" + bundle] = WriteBundle(draft, bundle);
    for (const auto& [name, trees] : draft.builtinScenes) {
        const std::string file = "scenes/" + name + ".json";
        CheckReferences(draft, trees, file);
        files[file] = trees.dump();
    }

    // The client looks for a path that begins with "Resources/" among its own files, without that beginning.
    constexpr std::string_view OwnFolder = "Resources/";
    for (const auto& [key, asset] : draft.assets)
        if (asset.path.starts_with(OwnFolder))
            files["resources/" + asset.path.substr(OwnFolder.size()) + asset.ending] = BytesOfAsset(asset);

    // A built-in scene opens before any download, so what it refers to lies beside it.
    for (const Draft::Asset* asset : AssetsOfBuiltInScenes(draft))
        files["resources/" + asset->path + asset->ending] = BytesOfAsset(*asset);
    return files;
}

void WriteLooseAssets(const Draft& draft, const std::string& folder)
{
    for (const auto& [key, asset] : draft.assets)
        if (Files::Write(folder + "/resources/" + asset.path + asset.ending, BytesOfAsset(asset)) != FileError::None)
            throw ContentError(asset.origin, "its file can't be written");
}

FileMap BundleFiles(const Draft& draft)
{
    const BundleNeeds needs = FindBundleNeeds(draft);
    FileMap files = WriteBundles(draft, needs);
    std::map<std::string, FileMap> packs;
    for (const auto& [bundle, needed] : needs)
        if (!IsBuiltIn(bundle))
            packs[PackOf(bundle).name][bundle] = files.at(bundle);
    for (const auto& [name, bundles] : packs)
        files[name] = Zip(bundles, Packing::Stored);

    std::string list;
    for (const auto& [name, bytes] : files)
        list += fmt::format("{}:{}:{}\n", name, Ombrine::BinaryUtil::GetMd5(bytes), bytes.size());
    files["bundle.manifest"] = std::move(list);
    files[ManifestBundleName] = ManifestBundle(needs);
    return files;
}
} // namespace builder
