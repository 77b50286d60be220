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

template <class Reader>
std::map<std::string, Reader, std::less<>>& Readers()
{
    static std::map<std::string, Reader, std::less<>> readers;
    return readers;
}

// Something that is done in a later frame.
struct Later {
    std::shared_ptr<Operation> operation;
    int32_t frame = 0;
    std::function<Object*()> work;
};

struct Library {
    std::string folder; // of the packaged files
    std::shared_ptr<Shelf> packaged;
    std::vector<std::shared_ptr<Shelf>> open;          // of the bundles, in the order of opening
    std::unordered_map<int32_t, AssetFilePtr> origins; // by instance id: what every loaded asset came from
    std::vector<AssetFilePtr> atlases;                 // the loaded ones
    std::map<std::string, AssetFilePtr> plain; // templates that have no file, but a class; by name in lower case
    std::vector<AssetFilePtr> inUse;           // of closed bundles, because somebody still needed them
    std::vector<AssetFilePtr> reading;         // the innermost last
    std::deque<Later> later;
};

Library& s_library = *new Library; // never destroyed: assets end later than statics

std::shared_ptr<Operation> DoLater(std::function<Object*()> work)
{
    auto operation = std::make_shared<Operation>();
    s_library.later.push_back({operation, Clock::FrameCount(), std::move(work)});
    return operation;
}

Shelf& Packaged()
{
    const std::string& folder = internal::StartOptions().content;
    if (!s_library.packaged || s_library.folder != folder) {
        s_library.packaged = OpenFolder(folder.empty() ? "" : folder + "/resources");
        s_library.folder = folder;
    }
    return *s_library.packaged;
}
} // namespace

// --- From a file to an asset ---

struct ManifestReader {
    static Asset* Read(internal::JsonReader& file, const Json& json)
    {
        using BundleNeeds = std::vector<internal::Named<std::vector<std::string>>>;
        auto* manifest = new BundleManifest;
        BundleNeeds needed;
        for (const auto& [name, content] : json.items()) {
            manifest->bundles.push_back(name);
            BundleNeeds read;
            file.Read(read, content.is_object() ? content : Json::object({{name, content}}));
            std::ranges::move(read, std::back_inserter(needed));
        }
        for (const auto& [bundle, needs] : needed) {
            manifest->m_places[LowerCase(bundle)] = manifest->m_entries.size();
            manifest->m_entries.push_back({bundle, {}});
        }
        for (size_t i = 0; i < needed.size(); ++i) {
            for (const std::string& name : needed[i].value) {
                const auto place = manifest->m_places.find(LowerCase(name));
                if (place != manifest->m_places.end())
                    manifest->m_entries[i].needs.push_back(place->second);
                else
                    file.Tell(fmt::format("{} needs {}, which does not exist", needed[i].name, name));
            }
        }
        return manifest;
    }
};

namespace {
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
        const auto read = Readers<ReadJsonFile>().find(member);
        if (read != Readers<ReadJsonFile>().end())
            return read->second(reader, json);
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

Object* Make(const AssetFile& file, std::string bytes)
{
    try {
        return LowerCase(file.ending) == ".json" ? MakeFromJson(file, bytes) : MakeFromBytes(file, std::move(bytes));
    } catch (const std::exception& error) {
        Log::Error("{}{}: {}", file.path, file.ending, error.what());
        return nullptr;
    }
}

void Keep(const AssetFilePtr& file, Object* made)
{
    file->asset = made;
    s_library.origins[made->InstanceId()] = file;
    if (auto* asset = dynamic_cast<Asset*>(made))
        asset->name = file->Name();
}

void Drop(const AssetFilePtr& file)
{
    Object* asset = file->asset;
    if (!asset)
        return;
    s_library.origins.erase(asset->InstanceId());
    std::erase(s_library.atlases, file);
    DestroyNow(asset);
}

Object* Load(Shelf& shelf, const AssetFilePtr& file)
{
    // A file is read while the file that names it waits on the stack, so a chain of them has to end.
    constexpr size_t LongestChain = 64;

    if (file->asset)
        return file->asset;
    auto& reading = s_library.reading;
    if (std::find(reading.begin(), reading.end(), file) != reading.end())
        return nullptr; // it leads back to itself
    if (reading.size() == LongestChain) {
        Log::Error("{}: more than {} files lead from one to the next", file->path, LongestChain);
        return nullptr;
    }
    std::optional<std::string> bytes = shelf.Read(*file);
    if (!bytes)
        return nullptr;
    reading.push_back(file);
    Object* made = Make(*file, std::move(*bytes));
    reading.pop_back();
    if (!made)
        return DestroyNow(file->asset), nullptr; // half a template may have been announced
    Keep(file, made);
    if (auto* atlas = dynamic_cast<SpriteAtlas*>(made)) {
        s_library.atlases.push_back(file);
        SpriteAtlas::registered.Raise(atlas);
    }
    return file->asset;
}

// --- Looking for assets ---
// The asset itself or a component on its root, whichever the reference takes.
Object* Fitting(Object* asset, const TypeInfo& reference)
{
    alignas(Ref<Object>) std::byte handle[sizeof(Ref<Object>)]{};
    if (!asset || reference.assign(handle, asset))
        return asset;
    if (auto* root = dynamic_cast<SceneObject*>(asset))
        for (Component* each : root->Components())
            if (reference.assign(handle, each))
                return each;
    return nullptr;
}

Object* FirstFitting(Shelf& shelf, const std::vector<AssetFilePtr>& files, const TypeInfo& reference)
{
    for (const AssetFilePtr& file : files) {
        Object* found = Fitting(Load(shelf, file), reference);
        if (!found)
            continue;
        if (!s_library.reading.empty())
            s_library.reading.back()->needs.push_back(file);
        return found;
    }
    return nullptr;
}

Object* FindPlain(std::string_view path, const TypeInfo& reference)
{
    const std::string_view name = LastPart(path);
    const ClassInfo* type = ClassInfo::FindForTemplate(name);
    if (!type)
        return nullptr;
    AssetFilePtr& file = s_library.plain[LowerCase(name)];
    if (!file)
        file = std::make_shared<AssetFile>(AssetFile{.path = std::string(path)});
    if (!file->asset)
        Keep(file, Template::Plain(*type, name));
    return Fitting(file->asset, reference);
}

Object* FindFile(std::string_view path, const TypeInfo& reference)
{
    Shelf& packaged = Packaged();
    if (Object* found = FirstFitting(packaged, packaged.ByPath(path), reference))
        return found;
    for (size_t i = 0; i < s_library.open.size(); ++i) { // by place: whoever hears of an atlas may open a bundle
        const std::shared_ptr<Shelf> shelf = s_library.open[i];
        if (Object* found = FirstFitting(*shelf, shelf->ByPath(path), reference))
            return found;
    }
    return nullptr;
}

// "atlas/sprite"
Object* FindSprite(std::string_view path, const TypeInfo& reference)
{
    const size_t slash = path.rfind('/');
    if (slash == path.npos)
        return nullptr;
    auto* atlas = dynamic_cast<SpriteAtlas*>(FindFile(path.substr(0, slash), *TypeOf<Ref<SpriteAtlas>>()));
    return atlas ? Fitting(atlas->Find(path.substr(slash + 1)), reference) : nullptr;
}

} // namespace

// --- What is in use ---
struct AtlasOwner {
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
AssetFilePtr OriginOf(const Object& object)
{
    const Object* asset = &object;
    if (auto* component = dynamic_cast<const Component*>(asset))
        asset = component->object;
    if (auto* sprite = dynamic_cast<const Sprite*>(asset))
        asset = AtlasOwner::Of(*sprite);
    const auto origin = asset ? s_library.origins.find(asset->InstanceId()) : s_library.origins.end();
    return origin == s_library.origins.end() ? nullptr : origin->second;
}

// Follows all that live components name, and what other loaded assets name, to the files behind it.
class Users {
public:
    explicit Users(const Shelf* closing)
    {
        for (const Ref<Component>& component : World::FindAll<Component>(Which::All))
            internal::MapReferences(*component, [this](Object* named) { return Visit(named), named; });
        if (s_library.packaged)
            VisitLoaded(*s_library.packaged);
        for (const auto& shelf : s_library.open)
            if (shelf.get() != closing)
                VisitLoaded(*shelf);
    }

    bool Need(const AssetFilePtr& file) const { return m_files.contains(file.get()); }

private:
    void VisitLoaded(const Shelf& shelf)
    {
        for (const AssetFilePtr& file : shelf.files)
            if (file->asset)
                Visit(file);
    }

    void Visit(const AssetFilePtr& first)
    {
        std::vector<AssetFilePtr> waiting{first};
        while (!waiting.empty()) {
            const AssetFilePtr file = std::move(waiting.back());
            waiting.pop_back();
            if (!file || !m_files.insert(file.get()).second)
                continue;
            for (const auto& needed : file->needs)
                waiting.push_back(needed.lock());
        }
    }

    // Copies that the program made are no files, yet what they name is in use.
    void Visit(const Object* named)
    {
        if (!named || !m_seen.insert(named).second)
            return;
        Visit(OriginOf(*named));
        if (auto* sprite = dynamic_cast<const Sprite*>(named))
            Visit(sprite->texture.Get());
        if (auto* material = dynamic_cast<const Material*>(named))
            for (const auto& [property, texture] : material->textures)
                Visit(texture.Get());
    }

    std::unordered_set<const AssetFile*> m_files;
    std::unordered_set<const Object*> m_seen;
};

Object* DropUnused()
{
    const Users users(nullptr);
    std::erase_if(s_library.inUse, [&](const AssetFilePtr& file) {
        if (users.Need(file))
            return false;
        Drop(file);
        return true;
    });
    return nullptr;
}

const bool s_resetsAssets = OnReset(
    [] {
        std::vector<AssetFilePtr> files;
        for (const auto& [id, file] : s_library.origins)
            files.push_back(file);
        for (const AssetFilePtr& file : files)
            Drop(file);
        for (const auto& shelf : s_library.open)
            DestroyNow(shelf->bundle);
        s_library = {};
    },
    true);
} // namespace

// --- What the other sources of the engine use ---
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
    if (Object* mesh = Fitting(BuiltInMesh(path), reference))
        return mesh;
    if (path.starts_with(Icons::Folder) && Icons::CodeOf(path.substr(Icons::Folder.size())))
        return Fitting(Icons::SpriteOf(path.substr(Icons::Folder.size())), reference);
    if (Object* found = FindFile(path, reference))
        return found;
    if (Object* sprite = FindSprite(path, reference))
        return sprite;
    return FindPlain(path, reference);
}

void internal::AnnounceAsset(SceneObject& root)
{
    if (!s_library.reading.empty() && !s_library.reading.back()->asset)
        s_library.reading.back()->asset = &root;
}

std::optional<std::string> internal::FindText(std::string_view path)
{
    std::string text;
    const std::string packaged = Resources::PackagedFile(std::string(path) + ".json");
    if (!packaged.empty() && Files::Read(packaged, text) == FileError::None)
        return text;
    for (const auto& shelf : s_library.open)
        for (const AssetFilePtr& file : shelf->ByPath(path))
            if (LowerCase(file->ending) == ".json")
                return shelf->Read(*file);
    return {};
}

std::string internal::PathOf(const Object& asset)
{
    const AssetFilePtr file = OriginOf(asset);
    auto* sprite = dynamic_cast<const Sprite*>(&asset);
    if (!file)
        return sprite && !sprite->icon.empty() ? std::string(Icons::Folder) + sprite->icon : std::string();
    return sprite ? file->path + "/" + sprite->name : file->path;
}

// --- Pictures and sounds ---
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
    s_library.open.push_back(shelf);
    auto* bundle = new Bundle;
    bundle->name = LastPart(file);
    shelf->bundle = bundle;
    bundle->m_shelf = std::move(shelf);
    return bundle;
}

Bundle::~Bundle()
{
    std::erase(s_library.open, m_shelf);
}

Object* Bundle::Find(std::string_view name, const TypeInfo& reference)
{
    const std::shared_ptr<Shelf> shelf = m_shelf;
    if (!shelf)
        return nullptr;
    Object* found = FirstFitting(*shelf, shelf->ByName(name), reference);
    return found ? found : FindPlain(name, reference);
}

std::shared_ptr<Operation> Bundle::FindLater(std::string_view name, const TypeInfo& reference)
{
    return DoLater([bundle = Ref<Bundle>(this), name = std::string(name), &reference]() -> Object* {
        return bundle ? bundle->Find(name, reference) : nullptr;
    });
}

std::vector<std::string> Bundle::AssetNames() const
{
    std::vector<std::string> names;
    if (m_shelf)
        for (const AssetFilePtr& file : m_shelf->files)
            names.push_back(file->path);
    return names;
}

void Bundle::Unload(bool withAssets)
{
    const std::shared_ptr<Shelf> shelf = std::move(m_shelf);
    if (!shelf)
        return;
    std::erase(s_library.open, shelf);
    const bool hasAssets =
        std::any_of(shelf->files.begin(), shelf->files.end(), [](const auto& file) { return file->asset; });
    if (withAssets && hasAssets) {
        const Users users(shelf.get());
        for (const AssetFilePtr& file : shelf->files) {
            if (!file->asset)
                continue;
            if (users.Need(file))
                s_library.inUse.push_back(file);
            else
                Drop(file);
        }
    }
    Destroy(this);
}

std::vector<std::string> BundleManifest::AllDependencies(std::string_view bundle) const
{
    const auto start = m_places.find(LowerCase(bundle));
    if (start == m_places.end())
        return {};
    const size_t self = start->second;
    std::vector<bool> isNeeded(m_entries.size());
    std::vector<size_t> open{self};
    while (!open.empty()) {
        const size_t next = open.back();
        open.pop_back();
        for (size_t need : m_entries[next].needs) {
            if (isNeeded[need])
                continue;
            isNeeded[need] = true;
            open.push_back(need);
        }
    }
    std::vector<std::string> names;
    for (size_t i = 0; i < m_entries.size(); ++i)
        if (isNeeded[i] && i != self)
            names.push_back(m_entries[i].name);
    return names;
}

// --- What the program ships with ---
Object* Resources::Find(std::string_view path, const TypeInfo& reference)
{
    Shelf& packaged = Packaged();
    Object* found = FirstFitting(packaged, packaged.ByPath(path), reference);
    return found ? found : FindPlain(path, reference);
}

std::string Resources::PackagedFile(std::string_view path)
{
    const std::string& content = internal::StartOptions().content;
    std::string file = Files::Inside(content, path).value_or("");
    if (content.empty() || file.empty() || Files::Exists(file))
        return file;
    // Some of those who ask spell it in other letter cases.
    std::filesystem::path spelt = content;
    for (const auto& part : std::filesystem::path(path)) {
        const std::vector<std::string> names = Files::List(spelt);
        const auto same = std::find_if(names.begin(), names.end(),
                                       [&](const auto& name) { return LowerCase(name) == LowerCase(part.string()); });
        if (same == names.end())
            return file;
        spelt /= *same;
    }
    return spelt;
}

std::shared_ptr<Operation> Resources::UnloadUnused()
{
    return DoLater(DropUnused);
}

void FinishAssetLoads()
{
    auto& later = s_library.later;
    while (!later.empty() && later.front().frame < Clock::FrameCount()) {
        const Later next = std::move(later.front());
        later.pop_front();
        next.operation->result = next.work();
        next.operation->progress = 1;
        next.operation->done = true;
    }
}
} // namespace engine
