#include "engine/assets/Assets.h"

#include "engine/assets/AssetFiles.h"
#include "engine/assets/AssetReaders.h"
#include "engine/assets/Media.h"
#include "engine/base/FieldsJson.h"
#include "engine/base/Files.h"
#include "engine/base/Reset.h"
#include "engine/base/Strings.h"
#include "engine/base/Systems.h"
#include "engine/graphics/GraphicsInternal.h"
#include "engine/graphics/Icons.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/SceneInternal.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "engine/system/SystemInternal.h"
#include "engine/templates/Template.h"

#include <deque>
#include <filesystem>
#include <unordered_set>

#include <nlohmann/json.hpp>

namespace engine {
using internal::LastPart;
using internal::LowerCase;

namespace {
using ReadJsonFile = Asset* (*)(internal::JsonReader& file, const Json& json);
using ReadFile = Asset* (*)(std::string_view bytes, const std::string& path);

// The registered readers of one kind, by member or by extension. The map is created by the first registration, which
// happens while statics are initialised.
template <class Reader>
std::map<std::string, Reader, std::less<>>& Readers()
{
    static std::map<std::string, Reader, std::less<>> readers;
    return readers;
}

// Work that waits for the start of the next frame.
struct PendingOperation {
    std::shared_ptr<Operation> operation;

    // The frame in which the work was asked for.
    int32_t frame = 0;

    // Returns the operation's result.
    std::function<Object*()> work;
};

// All asset files that the engine knows, and what became of them.
//
// A file is loaded when somebody first asks for its asset. The asset then lives until code destroys it, or until its
// bundle is unloaded together with its assets. Such an unload spares what is still in use: those files wait in
// `sparedFiles` until Resources::UnloadUnused finds that nothing uses them any more. Packaged assets and generated
// templates are never collected.
struct Library {
    // The files that the program ships with, and the content folder that they were listed from.
    std::shared_ptr<Shelf> packaged;
    std::string packagedFolder;

    // The shelves of the open bundles, in the order of opening.
    std::vector<std::shared_ptr<Shelf>> openBundles;

    // The file of every loaded asset, by the asset's instance id.
    std::unordered_map<int32_t, AssetFilePtr> fileOfAsset;

    // The files of the loaded sprite atlases.
    std::vector<AssetFilePtr> atlases;

    // Stand-ins for the files of templates that have none and were generated from a class. The key is the template's
    // name in lower case.
    std::map<std::string, AssetFilePtr> generatedTemplates;

    // Files of closed bundles whose assets were still in use when the bundle was unloaded.
    std::vector<AssetFilePtr> sparedFiles;

    // The files that are being loaded now. Each was asked for by the one before it.
    std::vector<AssetFilePtr> loadStack;

    // In the order in which the operations were asked for.
    std::deque<PendingOperation> pendingOperations;
};

// Is never destroyed, because some assets are destroyed later than statics.
Library& s_library = *new Library;

std::shared_ptr<Operation> RunNextFrame(std::function<Object*()> work)
{
    auto operation = std::make_shared<Operation>();
    s_library.pendingOperations.push_back({operation, Clock::FrameCount(), std::move(work)});
    return operation;
}

// The packaged files. They are listed anew after the program was started with another content folder.
Shelf& Packaged()
{
    const std::string& folder = internal::StartOptions().content;
    if (!s_library.packaged || s_library.packagedFolder != folder) {
        s_library.packaged = OpenFolder(folder.empty() ? "" : folder + "/resources");
        s_library.packagedFolder = folder;
    }
    return *s_library.packaged;
}
} // namespace

// --- Creating an asset from its file ---
struct ManifestReader {
    static Asset* Read(internal::JsonReader& file, const Json& json)
    {
        // Each bundle's name, with the names of its direct dependencies.
        using BundleList = std::vector<internal::Named<std::vector<std::string>>>;
        auto* manifest = new BundleManifest;
        BundleList bundles;
        for (const auto& [name, content] : json.items()) {
            manifest->bundles.push_back(name);

            // An object is a pack, which lists its bundles. Anything else lists the dependencies of a single bundle.
            BundleList listed;
            file.Read(listed, content.is_object() ? content : Json::object({{name, content}}));
            std::ranges::move(listed, std::back_inserter(bundles));
        }

        // All names have to be known before the dependencies can refer to them by index.
        for (const auto& [name, dependencies] : bundles) {
            manifest->m_indexByName[LowerCase(name)] = manifest->m_entries.size();
            manifest->m_entries.push_back({name, {}});
        }
        for (size_t i = 0; i < bundles.size(); ++i) {
            for (const std::string& name : bundles[i].value) {
                const auto found = manifest->m_indexByName.find(LowerCase(name));
                if (found != manifest->m_indexByName.end())
                    manifest->m_entries[i].dependencies.push_back(found->second);
                else
                    file.Tell(fmt::format("{} needs {}, which does not exist", bundles[i].name, name));
            }
        }
        return manifest;
    }
};

namespace {
// The first registered member in the file decides which reader gets it. An empty file is a template without content.
Object* MakeFromJson(const AssetFile& file, std::string_view bytes)
{
    const bool isEmpty = bytes.find_first_not_of(" \t\r\n") == bytes.npos;
    const Json json = isEmpty ? Json::object() : ParseJson(bytes);
    const std::string name(file.Name());
    if (!json.is_object())
        throw std::runtime_error("an asset is an object");
    internal::JsonReader reader(nullptr, file.path);
    if (LowerCase(name) == "assetbundlemanifest")
        return ManifestReader::Read(reader, json);
    for (const auto& [member, value] : json.items()) {
        const auto found = Readers<ReadJsonFile>().find(member);
        if (found != Readers<ReadJsonFile>().end())
            return found->second(reader, json);
    }
    return Template::Read(json, file.path);
}

Object* MakeFromBytes(const AssetFile& file, std::string bytes)
{
    const auto reader = Readers<ReadFile>().find(LowerCase(file.ending));
    if (reader != Readers<ReadFile>().end())
        return reader->second(bytes, file.path);
    auto* text = new TextAsset;
    text->bytes = std::move(bytes);
    return text;
}

// Returns null when the file is damaged, and logs why.
Object* Make(const AssetFile& file, std::string bytes)
{
    try {
        return LowerCase(file.ending) == ".json" ? MakeFromJson(file, bytes) : MakeFromBytes(file, std::move(bytes));
    } catch (const std::exception& error) {
        Log::Error("{}{}: {}", file.path, file.ending, error.what());
        return nullptr;
    }
}

void RegisterLoaded(const AssetFilePtr& file, Object* loaded)
{
    file->asset = loaded;
    s_library.fileOfAsset[loaded->InstanceId()] = file;
    if (auto* asset = dynamic_cast<Asset*>(loaded))
        asset->name = file->Name();
}

// Destroys the file's asset, if it is loaded. The next request for it loads the file again.
void DestroyAssetOf(const AssetFilePtr& file)
{
    Object* asset = file->asset;
    if (!asset)
        return;
    s_library.fileOfAsset.erase(asset->InstanceId());
    std::erase(s_library.atlases, file);
    DestroyNow(asset);
}

// Returns the file's asset, and loads it first if need be. Returns null when the file is damaged, or when it refers to
// itself by way of other files. Only a template may do so, because its root is announced before the rest is read.
Object* Load(Shelf& shelf, const AssetFilePtr& file)
{
    // Loading a file also loads the files that it refers to, inside the same call. The limit protects the call stack.
    constexpr size_t MaxDepth = 64;

    if (file->asset)
        return file->asset;
    auto& loadStack = s_library.loadStack;
    const bool refersToItself = std::find(loadStack.begin(), loadStack.end(), file) != loadStack.end();
    if (refersToItself)
        return nullptr;
    if (loadStack.size() == MaxDepth) {
        Log::Error("{}: more than {} files lead from one to the next", file->path, MaxDepth);
        return nullptr;
    }
    std::optional<std::string> bytes = shelf.Read(*file);
    if (!bytes)
        return nullptr;
    loadStack.push_back(file);
    Object* loaded = Make(*file, std::move(*bytes));
    loadStack.pop_back();
    if (!loaded) {
        // A template that failed halfway may have been announced already.
        DestroyNow(file->asset);
        return nullptr;
    }
    RegisterLoaded(file, loaded);
    if (auto* atlas = dynamic_cast<SpriteAtlas*>(loaded)) {
        s_library.atlases.push_back(file);
        SpriteAtlas::registered.Raise(atlas);
    }

    // Whoever heard of the atlas may have destroyed it.
    return file->asset;
}

// --- Finding assets ---
// Returns the asset itself, or else the first component on its root that `reference` can refer to. Returns null when
// neither has the right type.
Object* FindAssignable(Object* asset, const TypeInfo& reference)
{
    // `assign` tells whether the type is right, and needs a reference to write to.
    alignas(Ref<Object>) std::byte handle[sizeof(Ref<Object>)]{};
    if (!asset || reference.assign(handle, asset))
        return asset;
    if (auto* root = dynamic_cast<SceneObject*>(asset))
        for (Component* component : root->Components())
            if (reference.assign(handle, component))
                return component;
    return nullptr;
}

// Loads the files in turn until one gives an object of the right type. If another file is being loaded, it now depends
// on the one that was found.
Object* LoadFirstAssignable(Shelf& shelf, const std::vector<AssetFilePtr>& files, const TypeInfo& reference)
{
    for (const AssetFilePtr& file : files) {
        Object* found = FindAssignable(Load(shelf, file), reference);
        if (!found)
            continue;
        if (!s_library.loadStack.empty())
            s_library.loadStack.back()->dependencies.push_back(file);
        return found;
    }
    return nullptr;
}

// Returns the template that is generated from the class that registered this name, or null when no class has. Later
// calls return the same template.
Object* FindGenerated(std::string_view path, const TypeInfo& reference)
{
    const std::string_view name = LastPart(path);
    const ClassInfo* type = ClassInfo::FindForTemplate(name);
    if (!type)
        return nullptr;
    AssetFilePtr& file = s_library.generatedTemplates[LowerCase(name)];
    if (!file)
        file = std::make_shared<AssetFile>(AssetFile{.path = std::string(path)});
    if (!file->asset)
        RegisterLoaded(file, Template::Plain(*type, name));
    return FindAssignable(file->asset, reference);
}

Object* FindFile(std::string_view path, const TypeInfo& reference)
{
    Shelf& packaged = Packaged();
    if (Object* found = LoadFirstAssignable(packaged, packaged.ByPath(path), reference))
        return found;

    // The loop counts, because loading an atlas raises an event, and whoever hears that may open another bundle.
    for (size_t i = 0; i < s_library.openBundles.size(); ++i) {
        const std::shared_ptr<Shelf> shelf = s_library.openBundles[i];
        if (Object* found = LoadFirstAssignable(*shelf, shelf->ByPath(path), reference))
            return found;
    }
    return nullptr;
}

// Finds a sprite by the path of its atlas, a slash and its own name.
Object* FindSprite(std::string_view path, const TypeInfo& reference)
{
    const size_t slash = path.rfind('/');
    if (slash == path.npos)
        return nullptr;
    auto* atlas = dynamic_cast<SpriteAtlas*>(FindFile(path.substr(0, slash), *TypeOf<Ref<SpriteAtlas>>()));
    return atlas ? FindAssignable(atlas->Find(path.substr(slash + 1)), reference) : nullptr;
}

} // namespace

// --- Finding out what is in use ---
struct AtlasOwner {
    // Returns the loaded atlas that holds the sprite, or null.
    static const SpriteAtlas* Of(const Sprite& sprite)
    {
        for (const AssetFilePtr& file : s_library.atlases) {
            auto* atlas = dynamic_cast<const SpriteAtlas*>(file->asset.Get());
            if (!atlas)
                continue;
            const auto found = atlas->m_sprites.find(sprite.name);
            if (found != atlas->m_sprites.end() && found->second == &sprite)
                return atlas;
        }
        return nullptr;
    }
};

namespace {
// Returns the file that the object came from, or null when the program created it. A component belongs to its
// template's file, and a sprite to its atlas's.
AssetFilePtr FileOf(const Object& object)
{
    const Object* asset = &object;
    if (auto* component = dynamic_cast<const Component*>(asset))
        asset = component->object;
    if (auto* sprite = dynamic_cast<const Sprite*>(asset))
        asset = AtlasOwner::Of(*sprite);
    const auto found = asset ? s_library.fileOfAsset.find(asset->InstanceId()) : s_library.fileOfAsset.end();
    return found == s_library.fileOfAsset.end() ? nullptr : found->second;
}

// The files whose assets are in use at the moment of the constructor. In use is whatever a field of a live component
// refers to, every loaded asset of the program and of an open bundle, and all that these depend on.
class FilesInUse {
public:
    // The assets of the shelf `closing` don't count as in use merely because they are loaded. It may be null.
    explicit FilesInUse(const Shelf* closing)
    {
        for (const Ref<Component>& component : World::FindAll<Component>(Which::All)) {
            internal::MapReferences(*component, [this](Object* object) {
                AddObject(object);
                return object;
            });
        }
        if (s_library.packaged)
            AddLoaded(*s_library.packaged);
        for (const auto& shelf : s_library.openBundles)
            if (shelf.get() != closing)
                AddLoaded(*shelf);
    }

    bool Contains(const AssetFilePtr& file) const { return m_files.contains(file.get()); }

private:
    void AddLoaded(const Shelf& shelf)
    {
        for (const AssetFilePtr& file : shelf.files)
            if (file->asset)
                AddFile(file);
    }

    // Adds the file with its direct and indirect dependencies.
    void AddFile(const AssetFilePtr& first)
    {
        std::vector<AssetFilePtr> toAdd{first};
        while (!toAdd.empty()) {
            const AssetFilePtr file = std::move(toAdd.back());
            toAdd.pop_back();
            if (!file || !m_files.insert(file.get()).second)
                continue;
            for (const auto& dependency : file->dependencies)
                toAdd.push_back(dependency.lock());
        }
    }

    // Adds the object's file. A sprite or material that the program created has none, but still uses its textures.
    void AddObject(const Object* object)
    {
        if (!object || !m_objects.insert(object).second)
            return;
        AddFile(FileOf(*object));
        if (auto* sprite = dynamic_cast<const Sprite*>(object))
            AddObject(sprite->texture.Get());
        if (auto* material = dynamic_cast<const Material*>(object))
            for (const auto& [property, texture] : material->textures)
                AddObject(texture.Get());
    }

    std::unordered_set<const AssetFile*> m_files;

    // The objects that were added already, which also ends a circle of references.
    std::unordered_set<const Object*> m_objects;
};

// Does the work of Resources::UnloadUnused, whose operation has no result.
Object* DestroyUnused()
{
    const FilesInUse filesInUse(nullptr);
    std::erase_if(s_library.sparedFiles, [&](const AssetFilePtr& file) {
        if (filesInUse.Contains(file))
            return false;
        DestroyAssetOf(file);
        return true;
    });
    return nullptr;
}

// Assets survive a restart of the game. Only tests begin without any.
const bool s_resetsAssets = OnReset(
    [] {
        // DestroyAssetOf changes the map, so the loop needs a list of its own.
        std::vector<AssetFilePtr> files;
        for (const auto& [id, file] : s_library.fileOfAsset)
            files.push_back(file);
        for (const AssetFilePtr& file : files)
            DestroyAssetOf(file);
        for (const auto& shelf : s_library.openBundles)
            DestroyNow(shelf->bundle);
        s_library = {};
    },
    true);
} // namespace

// --- Functions for the engine's other folders ---
bool internal::ReadsJson(std::string_view member, ReadJsonFile read)
{
    return Readers<ReadJsonFile>().emplace(member, read).second;
}

bool internal::ReadsFile(std::string_view ending, ReadFile read)
{
    return Readers<ReadFile>().emplace(ending, read).second;
}

Object* internal::FindAsset(std::string_view path, const TypeInfo& reference)
{
    // Built-in meshes and icons need no file.
    if (Object* mesh = FindAssignable(BuiltInMesh(path), reference))
        return mesh;
    if (path.starts_with(Icons::Folder) && Icons::Exists(path.substr(Icons::Folder.size())))
        return FindAssignable(Icons::SpriteOf(path.substr(Icons::Folder.size())), reference);

    if (Object* found = FindFile(path, reference))
        return found;
    if (Object* sprite = FindSprite(path, reference))
        return sprite;
    return FindGenerated(path, reference);
}

void internal::AnnounceAsset(SceneObject& root)
{
    // A file announces its own root first. A template that is read on the way must not replace it.
    if (!s_library.loadStack.empty() && !s_library.loadStack.back()->asset)
        s_library.loadStack.back()->asset = &root;
}

std::optional<std::string> internal::FindText(std::string_view path)
{
    std::string text;
    const std::string packaged = Resources::PackagedFile(std::string(path) + ".json");
    if (!packaged.empty() && Files::Read(packaged, text) == FileError::None)
        return text;
    for (const auto& shelf : s_library.openBundles)
        for (const AssetFilePtr& file : shelf->ByPath(path))
            if (LowerCase(file->ending) == ".json")
                return shelf->Read(*file);
    return {};
}

std::string internal::PathOf(const Object& asset)
{
    const AssetFilePtr file = FileOf(asset);
    auto* sprite = dynamic_cast<const Sprite*>(&asset);
    if (file)
        return sprite ? file->path + "/" + sprite->name : file->path;
    const bool isIcon = sprite && !sprite->icon.empty();
    return isIcon ? std::string(Icons::Folder) + sprite->icon : std::string();
}

// --- Skipping pictures and sounds ---
static bool s_skipsMedia = false;
static const bool s_resetsMedia = OnReset([] { s_skipsMedia = false; });

void Media::Skip()
{
    s_skipsMedia = true;
}

bool Media::IsSkipped()
{
    return s_skipsMedia;
}

// --- Bundles ---
Bundle* Bundle::Open(const std::string& file)
{
    std::shared_ptr<Shelf> shelf = OpenArchive(file);
    if (!shelf)
        return nullptr;
    s_library.openBundles.push_back(shelf);
    auto* bundle = new Bundle;
    bundle->name = LastPart(file);
    shelf->bundle = bundle;
    bundle->m_shelf = std::move(shelf);
    return bundle;
}

Bundle::~Bundle()
{
    std::erase(s_library.openBundles, m_shelf);
}

Object* Bundle::Find(std::string_view name, const TypeInfo& reference)
{
    const std::shared_ptr<Shelf> shelf = m_shelf;
    if (!shelf)
        return nullptr;
    Object* found = LoadFirstAssignable(*shelf, shelf->ByName(name), reference);
    return found ? found : FindGenerated(name, reference);
}

std::shared_ptr<Operation> Bundle::FindLater(std::string_view name, const TypeInfo& reference)
{
    return RunNextFrame([bundle = Ref<Bundle>(this), name = std::string(name), &reference]() -> Object* {
        return bundle ? bundle->Find(name, reference) : nullptr;
    });
}

void Bundle::Unload(bool withAssets)
{
    const std::shared_ptr<Shelf> shelf = std::move(m_shelf);
    if (!shelf)
        return;
    std::erase(s_library.openBundles, shelf);

    // Finding out what is in use takes a walk through all components, so a bundle without loaded assets goes without.
    const bool hasAssets =
        std::any_of(shelf->files.begin(), shelf->files.end(), [](const auto& file) { return file->asset; });
    if (withAssets && hasAssets) {
        const FilesInUse filesInUse(shelf.get());
        for (const AssetFilePtr& file : shelf->files) {
            if (!file->asset)
                continue;
            if (filesInUse.Contains(file))
                s_library.sparedFiles.push_back(file);
            else
                DestroyAssetOf(file);
        }
    }
    Destroy(this);
}

std::vector<std::string> BundleManifest::AllDependencies(std::string_view bundle) const
{
    const auto found = m_indexByName.find(LowerCase(bundle));
    if (found == m_indexByName.end())
        return {};
    const size_t self = found->second;
    std::vector<bool> isDependency(m_entries.size());
    std::vector<size_t> toVisit{self};
    while (!toVisit.empty()) {
        const size_t entry = toVisit.back();
        toVisit.pop_back();
        for (size_t dependency : m_entries[entry].dependencies) {
            if (isDependency[dependency])
                continue;
            isDependency[dependency] = true;
            toVisit.push_back(dependency);
        }
    }

    // Bundles may depend on each other, and then on themselves.
    std::vector<std::string> names;
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (isDependency[i] && i != self)
            names.push_back(m_entries[i].name);
    return names;
}

// --- Packaged assets and files ---
Object* Resources::Find(std::string_view path, const TypeInfo& reference)
{
    Shelf& packaged = Packaged();
    Object* found = LoadFirstAssignable(packaged, packaged.ByPath(path), reference);
    return found ? found : FindGenerated(path, reference);
}

std::string Resources::PackagedFile(std::string_view path)
{
    const std::string& content = internal::StartOptions().content;
    std::string file = Files::Inside(content, path).value_or("");
    if (content.empty() || file.empty() || Files::Exists(file))
        return file;

    // No file has exactly this path. Look for one whose path differs only in letter case, folder by folder.
    std::filesystem::path actualPath = content;
    for (const auto& part : std::filesystem::path(path)) {
        const std::vector<std::string> names = Files::List(actualPath);
        const auto found = std::find_if(names.begin(), names.end(),
                                        [&](const auto& name) { return LowerCase(name) == LowerCase(part.string()); });
        if (found == names.end())
            return file;
        actualPath /= *found;
    }
    return actualPath;
}

std::shared_ptr<Operation> Resources::UnloadUnused()
{
    return RunNextFrame(DestroyUnused);
}

// Runs at the start of every frame. Operations that are asked for meanwhile wait for the next frame.
void FinishAssetLoads()
{
    auto& pending = s_library.pendingOperations;
    while (!pending.empty() && pending.front().frame < Clock::FrameCount()) {
        const PendingOperation next = std::move(pending.front());
        pending.pop_front();
        next.operation->result = next.work();
        next.operation->progress = 1;
        next.operation->done = true;
    }
}

// --- Only tests call these ---

std::vector<std::string> Bundle::AssetNames() const
{
    std::vector<std::string> names;
    if (m_shelf)
        for (const AssetFilePtr& file : m_shelf->files)
            names.push_back(file->path);
    return names;
}
} // namespace engine
