/*
 * Reads the content folder once into a Draft and derives everything in BuiltContent from that: the
 * files for the client, the tables, texts and prices for the servers, and the counts. BuildContent
 * finds the folder first, since both the reading and the default version depend on it. The
 * delivery files gather in one map under their full paths, and the warnings of the checks come
 * before those from reading.
 */
#include "builder/ContentBuilder.h"

#include "builder/content/Bundles.h"
#include "builder/content/Checks.h"
#include "builder/content/Draft.h"
#include "builder/content/Pages.h"
#include "builder/content/Steps.h"
#include "builder/tables/TableFiles.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <filesystem>

namespace builder {
namespace {
// The build puts a copy of the content beside the program, for a start from another folder.
std::string FindContent(const std::string& folder)
{
    if (std::filesystem::is_directory(folder))
        return folder;
    const std::filesystem::path copy = std::filesystem::canonical("/proc/self/exe").parent_path() / folder;
    if (std::filesystem::is_directory(copy))
        return copy;
    const std::filesystem::path here = std::filesystem::absolute(folder);
    // An absolute folder replaces the path it is joined to, so both places are then the same and
    // the message names only one.
    const std::string places = here == copy ? here.string() : here.string() + " or " + copy.string();
    throw std::runtime_error(fmt::format("There is no content in {}. Start the program with ./run.", places));
}

// The program counts as well, because a change of the builder or of a record changes the files.
int32_t TimeOfNewestChange(const std::string& folder)
{
    std::filesystem::file_time_type newest = std::filesystem::last_write_time("/proc/self/exe");
    // The folder's own time counts too, since deleting a file changes that and no other file's
    // time.
    newest = std::max(newest, std::filesystem::last_write_time(folder));
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        std::error_code ignored; // Some editors mark an open file by a link that leads nowhere.
        // On an error last_write_time gives the smallest time there is, which the maximum passes
        // over.
        newest = std::max(newest, entry.last_write_time(ignored));
    }
    const auto sinceEpoch = std::chrono::file_clock::to_sys(newest).time_since_epoch();
    return static_cast<int32_t>(std::chrono::duration_cast<std::chrono::seconds>(sinceEpoch).count());
}

void PutIntoFolder(FileMap& all, const std::string& folder, FileMap files)
{
    // Replaces a file that already has this path, whereas the merge in BuildContent keeps the one
    // that was there.
    for (auto& [name, bytes] : files)
        all[folder + name] = std::move(bytes);
}

std::map<std::string, int32_t> StorePrices(const Draft& draft)
{
    std::map<std::string, int32_t> prices;
    const auto shop = draft.tables.find("ShopGoodsTable");
    if (shop == draft.tables.end())
        return prices;
    for (const Draft::Row& goods : shop->second)
        if (const std::string product = goods.columns.value("priceIndex", ""); !product.empty())
            prices[product] = static_cast<int32_t>(std::lround(goods.columns.value("priceValue", 0.0) * 100));
    return prices;
}

std::map<std::string, std::string> TableRowTexts(const Draft& draft)
{
    std::map<std::string, std::string> texts;
    for (const auto& [table, rows] : draft.tables) {
        std::string& text = texts[table];
        for (const Draft::Row& row : rows)
            text += (text.empty() ? "" : ",") + row.columns.dump();
        text = "[" + text + "]";
    }
    return texts;
}
} // namespace

SecureKey DataTableKey()
{
    return {.encryptionKey = "00112233445566778899aabbccddeeff", .iv = "0f1e2d3c4b5a69788796a5b4c3d2e1f0"};
}

SecureKey LocalizingKey()
{
    return {.encryptionKey = "ffeeddccbbaa99887766554433221100", .iv = "f0e1d2c3b4a5968778695a4b3c2d1e0f"};
}

BuiltContent BuildContent(const ContentOptions& options)
{
    const std::string folder = FindContent(options.folder);
    const Draft draft = ReadContent(folder);

    BuiltContent built;
    built.warnings = CheckComponents(draft);
    built.warnings.insert(built.warnings.end(), draft.warnings.begin(), draft.warnings.end());
    built.application = ApplicationFiles(draft);
    built.serverConfiguration = draft.ReadJsonFile("server.json").dump();
    built.tableRows = TableRowTexts(draft);
    // A version of 0 can't be asked for, since it stands for the newest change.
    built.version = options.version != 0 ? options.version : TimeOfNewestChange(folder);

    PutIntoFolder(built.delivery, TableFolder, TableFiles(draft, options));
    PutIntoFolder(built.delivery, BundleFolder, BundleFiles(draft));
    built.delivery.merge(PageFiles(draft));
    // The three packs share one version, so they go up together even if only one of them has
    // changed.
    const Json versions = {{"table", built.version}, {"lang_global", built.version}, {"prohibited", built.version}};
    built.delivery[TableFolder + "version.vyr"] = versions.dump();

    built.storePrices = StorePrices(draft);
    for (const std::string_view language : LanguageNames)
        built.serverTexts[std::string(language)] = draft.Translated(draft.serverTexts, std::string(language));
    for (const Draft::Fighter& fighter : draft.fighters)
        built.fighterNames[fighter.index] = fighter.name;
    built.fighterCount = std::ssize(draft.fighters);
    built.stageCount = std::ssize(draft.FilesBelow("stages"));
    built.tableCount = std::ssize(draft.tables);
    built.textCount = std::ssize(draft.builtinTexts) + std::ssize(draft.gameTexts);
    return built;
}
} // namespace builder
