#pragma once
// Turns content/ into the files that the client reads. docs/content.md explains both.
#include "builder/content/ContentError.h"
#include "builder/content/FileMap.h"
#include "core/io/SecureKey.h"

#include <cstdint>
#include <string>
#include <vector>

namespace builder {
struct ContentOptions {
    // Is looked for below the current folder, and then beside the program.
    std::string folder = "content";

    // Encrypts the table files and the hash lists with DataTableKey and LocalizingKey.
    bool encrypted = false;

    // The version of the three table packs. 0 stands for the time of the newest change in the folder or of the program,
    // in seconds since 1970.
    int32_t version = 0;
};

// Everything that the builder makes of the content folder.
struct BuiltContent {
    // The files that lie beside the program, such as "assetbundles/android" and "scenes/2.LobbyScene.json".
    FileMap application;

    // The files of the delivery network, by their paths below its address. They lie in TableFolder, BundleFolder and
    // "pages/", which holds the web pages.
    FileMap delivery;

    // The server configuration as JSON, with "{delivery}" and "{web}" in place of the addresses.
    std::string serverConfiguration;

    // What the platform's store asks for the goods that it sells, in cents by product number.
    std::map<std::string, int32_t> storePrices;

    // The rows of each table as a JSON array, by the table's name. The servers read these.
    std::map<std::string, std::string> tableRows;

    // What the servers write to players, by language and tag.
    std::map<std::string, std::map<std::string, std::string>> serverTexts;

    // The fighters' names by their indexes.
    std::map<int32_t, std::string> fighterNames;

    int32_t version = 0;
    int32_t fighterCount = 0;
    int32_t stageCount = 0;
    int32_t tableCount = 0;
    int32_t textCount = 0;

    // What may be a mistake, such as a component whose class is not registered.
    std::vector<std::string> warnings;
};

// Holds "version.vyr", the packs ("table.dat", "lang_en.dat", "prohibited_en_text_words.dat") and their hash lists,
// which end in ".vyr" instead. A pack is a zip archive.
inline const std::string TableFolder = "common/table/";

// Holds the manifest bundle "android", the list "bundle.manifest", the packs such as "ui.zip", and every bundle, also
// those that a pack contains.
inline const std::string BundleFolder = "assets/aos/r1/astc/";

// The keys of encrypted content, which the web API hands out when a session starts.
SecureKey DataTableKey();
SecureKey LocalizingKey();

// Turns the text files of the content folder into the files that the client reads. Equal content gives equal bytes.
// Throws ContentError at the first mistake in the content. The engine need not be running.
BuiltContent BuildContent(const ContentOptions& options = {});
} // namespace builder
