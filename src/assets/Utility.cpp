#include "assets/Utility.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LocalPrefsManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/LoadingTipTextureLoader.h"
#include "assets/TableUpdateManager.h"
#include "core/ids/scenes.h"
#include "core/io/PathUtil.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"

namespace AssetBundles {
std::string Utility::GetPlatformName()
{
    return GetPlatformForAssetBundles(Application::Machine().platform);
}

std::string Utility::GetPlatformForAssetBundles(std::string_view platform)
{
    static constexpr std::pair<std::string_view, std::string_view> Names[] = {
        {"Android", "Android"}, {"iOS", "iOS"},   {"macOS", "OSX"},
        {"Windows", "Windows"}, {"Web", "WebGL"}, {"Linux", "standalonelinux64"},
    };
    for (const auto& [each, name] : Names)
        if (each == platform)
            return std::string(name);
    return {};
}

std::string Utility::GetFullName(std::string_view assetName, std::string_view bundleName)
{
    return Ombrine::Path::Combine(StringExts::ToCanonicalizedPath(bundleName), assetName);
}

std::string Utility::GetAssetBundleName(std::string_view path)
{
    return path.empty() ? "" : Ombrine::Path::GetDirectoryName(path);
}

std::string Utility::GetAssetName(std::string_view path)
{
    return Ombrine::Path::GetFileNameWithoutExtension(path);
}

Utility::Split Utility::SplitBundleName(std::string_view path)
{
    return {GetAssetBundleName(path), GetAssetName(path)};
}

void Utility::EmptyAllFilesAndDirectories(const std::string& folder)
{
    for (const std::string_view pattern : {"*", ".[!.]*"})
        for (const std::string& name : Files::List(folder, pattern))
            Files::Delete(Ombrine::Path::Combine(folder, name));
}

void Utility::ClearTableDownloads(bool resetVersion)
{
    TableUpdateManager::ResetTablePackInfo(resetVersion);
    EmptyAllFilesAndDirectories(PathUtil::GetStorageFilePath("table/"));
}

void Utility::ClearCDNImageCaches()
{
    Files::Delete(LoadingTipTextureLoader::IndexFile());
    EmptyAllFilesAndDirectories(LoadingTipTextureLoader::Folder());
}

void Utility::ShowCacheClearPopup(std::string title, std::string message)
{
    if (UIManager::Instance)
        UIManager::Instance->ShowSystemMsg(std::move(title), std::move(message), SystemMsgType::Type_OkCancel,
                                           cacheClear, {});
}

void Utility::cacheClear()
{
    AssetBundleManager::RemoveAllBundles();
    FinishCacheClear();
}

void Utility::FinishCacheClear()
{
    ClearTableDownloads(/*resetVersion=*/true);
    ClearCDNImageCaches();
    LocalPrefsManager::RemoveAssetbundleValues();
    if (!UIManager::Instance)
        return ButtonHandler();
    UIManager::Instance->ShowSystemMsg(FormatTag("System.Corvane.OptionCategory_03_list00_00.Name"),
                                       FormatTag("System.Corvane.OptionInfo_02.Name"), SystemMsgType::Type_OKONLY,
                                       ButtonHandler, ButtonHandler);
}

void Utility::ButtonHandler()
{
    SceneManager::RestartGame();
}

// --- Nothing calls these yet ---

std::string Utility::ReplaceLastOccurrence(std::string source, std::string_view find, std::string_view replace)
{
    if (const size_t at = source.rfind(find); at != source.npos)
        source.replace(at, find.size(), replace);
    return source;
}

Utility::Split Utility::SplitBundleFileName(std::string_view path)
{
    return {GetAssetBundleName(path), Ombrine::Path::GetFileName(path)};
}
} // namespace AssetBundles
