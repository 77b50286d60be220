#include "builder/content/Draft.h"

#include "builder/content/Bundles.h"
#include "engine/base/Files.h"
#include "engine/base/Strings.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include <fmt/format.h>

namespace builder {
using engine::internal::LowerCase;

// Whether an editor has put the file beside the one that it edits: a backup, or what isn't saved yet.
static bool IsOfAnEditor(const std::string& name)
{
    return name.starts_with('.') || name.starts_with('#') || name.ends_with('~');
}

std::vector<std::string> Draft::FilesBelow(const std::string& folder) const
{
    const std::filesystem::path root = std::filesystem::path(m_folder) / folder;
    std::vector<std::string> files;
    if (!std::filesystem::is_directory(root))
        return files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.is_regular_file() && !IsOfAnEditor(entry.path().filename()))
            files.push_back(folder + entry.path().string().substr(root.string().size()));
    std::ranges::sort(files);
    return files;
}

std::string Draft::Read(const std::string& file) const
{
    std::string bytes;
    if (engine::Files::Read(m_folder + "/" + file, bytes) != engine::FileError::None)
        throw ContentError(std::filesystem::absolute(m_folder + "/" + file), "the file can't be read");
    return bytes;
}

// Unlike the engine's ParseJson this keeps fractions as numbers, so that steps can compute with them.
Json Draft::ReadJsonFile(const std::string& file) const
{
    constexpr bool MayThrow = true;
    constexpr bool AllowsComments = true;

    // The members so far of each object that is open. Of two with the same name, the first would be lost in silence.
    std::vector<std::set<std::string>> members;
    const auto refuseTwins = [&](int, Json::parse_event_t event, Json& parsed) {
        if (event == Json::parse_event_t::object_start)
            members.emplace_back();
        else if (event == Json::parse_event_t::object_end)
            members.pop_back();
        else if (event == Json::parse_event_t::key && !members.back().insert(parsed).second)
            throw ContentError(file, fmt::format("the member {} stands twice in one object", parsed.dump()));
        return true;
    };
    Json json;
    AtPlace(file, [&] { json = Json::parse(Read(file), refuseTwins, MayThrow, AllowsComments); });
    return json;
}

void Draft::AddRow(const std::string& table, Json columns, std::string origin)
{
    if (!columns.is_object())
        throw ContentError(origin, "a row is an object");
    tables[table].push_back({std::move(columns), std::move(origin)});
}

Json& Draft::FindRow(const std::string& table, const std::string& column, const Json& value)
{
    if (const auto rows = tables.find(table); rows != tables.end())
        for (Row& row : rows->second)
            if (row.columns.contains(column) && row.columns[column] == value)
                return row.columns;
    throw ContentError(table, fmt::format("no row has {} {}", column, value.dump()));
}

void Draft::AddText(const std::string& tag, std::string text, const std::string& origin)
{
    if (builtinTexts.contains(tag) || !gameTexts.emplace(tag, std::move(text)).second)
        throw ContentError(origin, fmt::format("the text {} exists already", tag));
}

const std::string* Draft::FindText(const std::string& tag) const
{
    for (const auto* texts : {&builtinTexts, &gameTexts, &serverTexts})
        if (const auto found = texts->find(tag); found != texts->end())
            return &found->second;
    return nullptr;
}

std::map<std::string, std::string> Draft::Translated(std::map<std::string, std::string> texts,
                                                     const std::string& language) const
{
    if (const auto translation = translations.find(language); translation != translations.end())
        for (auto& [tag, text] : texts)
            if (const auto translated = translation->second.find(tag); translated != translation->second.end())
                text = translated->second;
    return texts;
}

void Draft::AddAsset(const std::string& path, Json json, std::string origin)
{
    Add({.path = path,
         .ending = ".json",
         .bundle = BundleOfAsset(path),
         .origin = std::move(origin),
         .json = std::move(json)});
}

void Draft::AddFile(const std::string& file, std::function<std::string()> make, std::string origin)
{
    const std::string ending = std::filesystem::path(file).extension();
    const std::string path = file.substr(0, file.size() - ending.size());
    Add({.path = path,
         .ending = ending,
         .bundle = BundleOfAsset(path),
         .origin = std::move(origin),
         .make = std::move(make)});
}

void Draft::AddScene(const std::string& name, Json trees, std::string origin)
{
    if (!trees.is_array())
        throw ContentError(origin, "a scene is a list of objects");
    Add({.path = "scenes/" + name,
         .ending = ".json",
         .bundle = BundleOfScene(name),
         .origin = std::move(origin),
         .json = std::move(trees)});
}

void Draft::Add(Asset asset)
{
    if (asset.bundle.empty())
        throw ContentError(asset.origin, "an asset lies in a folder, which names its bundle");

    // Only a scene is loaded by its whole name.
    const bool hasDot = engine::internal::LastPart(asset.path).find('.') != std::string_view::npos;
    if (hasDot && !asset.path.starts_with("scenes/"))
        throw ContentError(asset.origin, "an asset's name has no dot: the client would look for the part before it");
    if (const Asset* other = FindAsset(asset.path))
        throw ContentError(asset.origin, fmt::format("{} is made by {} already", asset.path, other->origin));
    std::string key = LowerCase(asset.path);
    assets.emplace(std::move(key), std::move(asset));
}

Draft::Asset* Draft::FindAsset(const std::string& path)
{
    return const_cast<Asset*>(std::as_const(*this).FindAsset(path));
}

const Draft::Asset* Draft::FindAsset(const std::string& path) const
{
    const auto found = assets.find(LowerCase(path));
    return found == assets.end() ? nullptr : &found->second;
}

void AtPlace(const std::string& origin, const std::function<void()>& read)
{
    try {
        read();
    } catch (const Json::exception& error) {
        // The library's messages start with an error code in brackets.
        const std::string message = error.what();
        throw ContentError(origin, message.substr(message.find("] ") + 2));
    }
}

void CheckMembers(const Json& object, std::initializer_list<std::string_view> known, const std::string& origin)
{
    if (!object.is_object())
        throw ContentError(origin, "an object is expected");
    for (const auto& [member, value] : object.items())
        if (std::ranges::find(known, member) == known.end())
            throw ContentError(origin, fmt::format("the member {} is unknown", member));
}

std::string StemOf(const std::string& file)
{
    return std::filesystem::path(file).stem();
}
} // namespace builder
