#pragma once
#include "engine/base/Fields.h"
#include "engine/base/Object.h"

#include <optional>
#include <string>

// How the engine's other folders turn files into assets and find them. Game code uses Bundle and Resources.
namespace engine::internal {
class JsonReader;

// Registers the reader of the .json files whose top object has this member. A .json file without a registered member is
// a template. A reader returns null for a file that it can't read, and logs why.
//
// This function and the next return a value only so that the initialiser of a static can call them.
bool ReadsJson(std::string_view member, Asset* (*read)(JsonReader& file, const Json& json));

// Registers the reader of the files with this extension, such as ".png".
bool ReadsFile(std::string_view ending, Asset* (*read)(std::string_view bytes, const std::string& path));

// Returns the asset that "@path" names in a file, and loads it if need be. Packaged files come before those of open
// bundles. When `reference` is a reference to a component, the result is that component on the template's root.
// Returns null when there is no such asset, which the caller reports.
Object* FindAsset(std::string_view path, const TypeInfo& reference);

// Makes a template findable as soon as its root exists, so that what it refers to may refer back to it. Does nothing
// when no asset file is being loaded.
void AnnounceAsset(SceneObject& root);

// Returns the text of a .json file, given its path without the extension. Packaged files come before those of open
// bundles.
std::optional<std::string> FindText(std::string_view path);

// Returns the path under which an asset was loaded, or an empty text for an asset that the program created.
std::string PathOf(const Object& asset);
} // namespace engine::internal
