#include "builder/Install.h"

#include "app/scenes/LoadManager.h"
#include "app/settings/LanguageManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "assets/BundleLists.h"
#include "assets/ResourcesAssetsLoader.h"
#include "builder/ContentBuilder.h"
#include "builder/content/Zip.h"
#include "core/io/BinaryUtil.h"
#include "core/io/PathUtil.h"
#include "data/tables/TableLoader.h"
#include "data/tables/TableReflection.h"
#include "data/tables/texts/ProhibitedNameTable.h"
#include "engine/base/Files.h"

#include <filesystem>
#include <fstream>

namespace builder {
namespace {
// Unlike Files::Write, this doesn't wait for the disk: every start installs the files anew.
void WriteInstalled(const std::filesystem::path& path, std::string_view bytes)
{
    std::filesystem::create_directories(path.parent_path());
    std::ofstream file(path, std::ios::binary);
    if (!file.write(bytes.data(), std::ssize(bytes)).flush())
        throw std::runtime_error(path.string() + " can't be written");
}

// The folder below "table" into which the client unpacks a pack.
std::string FolderOfPack(std::string_view pack)
{
    if (pack == "table.dat")
        return "common";
    return pack.starts_with("prohibited") ? "prohibited" : Ombrine::Path::GetFileNameWithoutExtension(pack);
}

void InstallTables(const FileMap& files, const std::string& storage)
{
    Files::Delete(storage + "/table");
    for (const auto& [path, bytes] : files) {
        if (!path.starts_with(TableFolder) || !path.ends_with(".dat"))
            continue;
        const std::string folder = storage + "/table/" + FolderOfPack(path.substr(TableFolder.size())) + "/";
        for (const auto& [name, table] : Unzip(bytes))
            WriteInstalled(folder + name, table);
    }
}

void InstallBundles(const FileMap& files, const std::string& storage)
{
    Files::Delete(storage + "/assetbundles");
    LocalBundleList installed;
    for (const auto& [path, bytes] : files) {
        if (!path.starts_with(BundleFolder) || path.ends_with("/bundle.manifest"))
            continue;
        const std::string name = path.substr(BundleFolder.size());
        installed.hashes[name] = Ombrine::BinaryUtil::GetMd5(bytes);

        // An unpacked pack leaves only its hash behind. Its bundles are among the files singly too.
        if (!name.ends_with(".zip"))
            WriteInstalled(PathUtil::ConvertFilenameToMD5(storage + "/assetbundles/" + name), bytes);
    }
    WriteInstalled(storage + "/assetbundles.info", installed.Write());
}

Routine LoadInstalled(std::string tableList, std::string textList, std::string wordList)
{
    co_await ResourcesAssetsLoader::Init();
    co_await ResourcesAssetsLoader::LoadBuiltinTables();

    TableLoader::SetHashToTable(tableList, false);
    TableLoader::SetHashToTable(textList, true);
    TableLoader::SetHashToTable(wordList, false);
    TableData::BaseTable::SuppressAutoLoad = false;
    TableLoader::StartLoadTable();
    while (LoadManager::Instance()->IsLoadingInProgress())
        co_await NextFrame();
}
} // namespace

void Install(const FileMap& files, const std::string& storage)
{
    InstallTables(files, storage);
    InstallBundles(files, storage);
}

Routine StartInstalled(const FileMap& files)
{
    LanguageManager::SetLanguageType(LocalPrefsManager::GameLanguage());
    const std::string language = LanguageManager::GetLanguageName();
    TableData::TableReflection::SetTableAlias(TableData::ProhibitedNameTable::Raw(), language + "_words");
    const auto hashList = [&](const std::string& pack) { return files.at(TableFolder + pack + ".vyr"); };
    return LoadInstalled(hashList("table"), hashList("lang_" + language),
                         hashList("prohibited_" + language + "_text_words"));
}
} // namespace builder
