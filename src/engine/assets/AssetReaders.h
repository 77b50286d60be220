#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"

#include <optional>
#include <string>

// How files become assets, and how the engine finds them.
namespace engine::internal {
class JsonReader;

// Registers the reader of the .json files whose top object has this member.
// A reader answers null for a file that it can't read, and logs why.
bool ReadsJson(std::string_view member, Asset* (*read)(JsonReader& file, const Json& json));

// Registers the reader of the files with this ending, such as ".png".
bool ReadsFile(std::string_view ending, Asset* (*read)(std::string_view bytes, const std::string& path));

// What "@path" names, looked for in the packaged files and then in open bundles. When `reference` wants a component,
// the answer is that component of the template's root. Null when there is none; the caller reports it.
Object* FindAsset(std::string_view path, const TypeInfo& reference);

// Makes a template findable as soon as its root exists, so that what it refers to may refer back to it.
void AnnounceAsset(SceneObject& root);

// The text of a .json file, by its path without the ending. Looked for like an asset.
std::optional<std::string> FindText(std::string_view path);

// The path under which an asset was loaded; empty for one that the program made.
std::string PathOf(const Object& asset);
} // namespace engine::internal
