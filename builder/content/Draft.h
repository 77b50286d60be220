#pragma once
#include "builder/content/ContentError.h"
#include "engine/base/Fields.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

#include <nlohmann/json.hpp>

namespace builder {
using engine::Json;

// The content while it is being put together. Each step of Steps.h reads its files and adds rows, texts and assets;
// the files for the client are written from the finished draft. An `origin` names the file and the place that
// something came from, for error messages. All functions throw ContentError.
class Draft {
public:
    struct Row {
        Json columns;
        std::string origin;
    };

    struct Asset {
        std::string path;   // "Prefabs/Wall/MovingWall"
        std::string ending; // ".json"
        std::string bundle;
        std::string origin;

        // The content of a ".json" asset. Later steps may change it.
        Json json;

        // Makes the bytes of any other asset. It runs only when the bundle is written, which keeps slow work such as
        // rendering music out of the program's build.
        std::function<std::string()> make;
    };

    // A move, with what it takes over from its pattern in "fighters/Common.json" filled in.
    struct Skill {
        int32_t index = 0;
        std::string name;
        std::string origin;
        Json definition;

        // The key of the skill's row: its name and its year.
        std::string Key() const { return name + "#1"; }
    };

    struct Fighter {
        int32_t index = 0;
        std::string name;
        std::string origin;

        // The fighter's file laid over "fighters/Common.json".
        Json definition;

        // The common skills come first. A skill that follows another stands after it.
        std::vector<Skill> skills;

        // How many cries of each kind the fighter has. Without a voice, there are none.
        std::map<std::string, int32_t> cryCounts;

        // The path of the template that the battle loads.
        std::string TemplatePath() const { return "Prefabs/Character/" + name + "/" + name; }
    };

    explicit Draft(std::string folder) : m_folder(std::move(folder)) {}

    // These take and return paths below the content folder. FilesBelow is sorted and includes subfolders.
    std::vector<std::string> FilesBelow(const std::string& folder) const;
    std::string Read(const std::string& file) const;
    Json ReadJsonFile(const std::string& file) const;

    // `table` is the registered name, such as "RankTable".
    void AddRow(const std::string& table, Json columns, std::string origin);

    // Returns the columns of the first row that has `value` in `column`, for a later step to fill in more.
    Json& FindRow(const std::string& table, const std::string& column, const Json& value);

    void AddText(const std::string& tag, std::string text, const std::string& origin);

    // Looks through all maps of texts. Returns null when none has the tag.
    const std::string* FindText(const std::string& tag) const;

    // Returns `texts`, which are one of the maps of texts below, in a language of LanguageNames.
    std::map<std::string, std::string> Translated(std::map<std::string, std::string> texts,
                                                  const std::string& language) const;

    // Adds a template, controller, clip, material or atlas to the bundle that the client expects it in.
    // `path` has no ending.
    void AddAsset(const std::string& path, Json json, std::string origin);

    // Adds a picture, sound or text likewise. `file` is the asset's path with its ending.
    void AddFile(const std::string& file, std::function<std::string()> make, std::string origin);

    // Adds a scene that is downloaded, such as a stage, as the asset "scenes/<name>". `trees` lists its root objects.
    void AddScene(const std::string& name, Json trees, std::string origin);

    // Returns the asset of this path, whatever its ending and letter case, or null.
    Asset* FindAsset(const std::string& path);
    const Asset* FindAsset(const std::string& path) const;

    std::map<std::string, std::vector<Row>> tables;

    // Texts by tag. The built-in ones ship with the program; the language pack holds both kinds.
    std::map<std::string, std::string> builtinTexts;
    std::map<std::string, std::string> gameTexts;

    // What the local servers write to a player, such as the text of a gift. The client never gets these by their tags.
    std::map<std::string, std::string> serverTexts;

    // The translated texts of each language of LanguageNames, by tag. Texts that are missing here stay English.
    std::map<std::string, std::map<std::string, std::string>> translations;

    // The words that a nickname must not contain, and those that it must not be.
    std::vector<std::string> prohibitedInside;
    std::vector<std::string> prohibitedWhole;

    // The key is the path in lower case.
    std::map<std::string, Asset> assets;

    // The scenes that ship with the program, by name.
    std::map<std::string, Json> builtinScenes;

    // Sorted by index.
    std::vector<Fighter> fighters;

    // What may be a mistake.
    std::vector<std::string> warnings;

private:
    void Add(Asset asset);

    std::string m_folder;
};

// Runs `read` and turns a JSON value that is missing or of the wrong type into a ContentError at `origin`.
void AtPlace(const std::string& origin, const std::function<void()>& read);

// Throws unless `object` is an object with no other members than `known`.
void CheckMembers(const Json& object, std::initializer_list<std::string_view> known, const std::string& origin);

// Returns the last part of a path without its ending.
std::string StemOf(const std::string& file);
} // namespace builder
