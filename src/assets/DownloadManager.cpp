#include "assets/DownloadManager.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LanguageManager.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleDownloader.h"
#include "assets/AssetBundleManager.h"
#include "assets/FullDisk.h"
#include "assets/LoadingTipTextureLoader.h"
#include "assets/TableUpdateManager.h"
#include "core/ids/assets.h"
#include "core/io/PathUtil.h"
#include "core/scene/RoutineUtils.h"
#include "core/text/StringFormatter.h"
#include "engine/base/Reset.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/web/DownloadRequest.h"
#include "net/web/calls/PlayerCalls.h"

REGISTER(DownloadManager);

namespace {
using TableUpdate = std::shared_ptr<TableUpdateManager>;

// Is empty until the file has arrived, which may be after the player's retries.
using ArrivingFile = std::shared_ptr<std::optional<std::string>>;

const bool s_resetsDownloadManager = OnReset([] {
    DownloadManager::m_szBaseURL.clear();
    DownloadManager::m_TableURL.clear();
    DownloadManager::m_replayFileURL.clear();
    DownloadManager::m_nTableVersion = 0;
    DownloadManager::m_nProhibitedTableVersion = 0;
});

std::string TableFileAddress(const std::string& file)
{
    return DownloadManager::m_TableURL + "/common/table/" + file;
}

ArrivingFile RequestTableFile(const std::string& file, std::function<void()> onMissing = {})
{
    const auto arriving = std::make_shared<std::optional<std::string>>();
    const auto request =
        DownloadRequest::Start(TableFileAddress(file), [arriving](std::string_view bytes) { *arriving = bytes; });
    request->onMissingFile = std::move(onMissing);
    request->RunByItself();
    return arriving;
}

Routine AskToRetryCommonPack(std::string error)
{
    if (UIManager::Instance)
        UIManager::Instance->SetActiveCollisionPannel(false);
    const auto isRetried = std::make_shared<bool>(false);
    const auto retry = [isRetried] {
        *isRetried = true;
        Controller_NetworkError::Close();
    };
    const auto show = [error] {
        Controller_NetworkError::OnErrorWEBResponseFail(Controller_NetworkError::ServerType::CDN,
                                                        Controller_NetworkError::DetailReason::None, error,
                                                        NetworkManager::SendRetryListAll, SceneManager::RestartGame);
    };
    RetryQuestion::Ask({.show = show, .retry = retry});
    co_await Until([&] { return *isRetried; });
}

Routine UpdateCommonPack(TableUpdate update)
{
    constexpr int32_t AttemptsBeforeAsking = 3;
    update->SetText(FormatTag("BuildSystem.Maintenance.Text7.Name"));
    AssetBundleDownloader downloader(TableFileAddress("table.dat"), "", AssetBundleManager::DEFAULT_TIMEOUT_TABLE);
    do {
        if (downloader.RetryCount >= AttemptsBeforeAsking) {
            co_await AskToRetryCommonPack(downloader.LastErrorMessage);
            downloader.ResetRetryCount();
        }
        downloader.DownloadAsync();
        while (!downloader.IsDone()) {
            update->SetProgress(downloader.DownloadProgress());
            co_await NextFrame();
        }
    } while (downloader.LastError != ErrorCode::ERROR_SUCCESS);
    co_await update->DecompressTable(std::move(downloader.DownloadedBuffer));
}

// A server may lack the player's language, which was perhaps never chosen but taken from the system. The game then
// speaks English.
Routine UpdateLanguagePack(TableUpdate update, std::string file)
{
    if (update->IsCurrentPackUpToDate())
        co_return;
    update->SetText(FormatTag("BuildSystem.Maintenance.Text7.Name"));
    std::function<void()> speakEnglish;
    if (LanguageManager::LanguageType() != LanguageManager_eLanguage::en)
        speakEnglish = [] { LanguageManager::RestartWithNewLangauge(LanguageManager_eLanguage::en); };
    const ArrivingFile archive = RequestTableFile(file, std::move(speakEnglish));
    co_await Until([&] { return archive->has_value(); });
    co_await update->DecompressTable(std::move(**archive));
}

// The prohibited words of all languages share one folder and one version, so only the files' names tell the language.
void ResetWordsOfOtherLanguage(TableData::TablePackRecord::TablePack& words, const std::string& language)
{
    const auto isOfLanguage = [&](const auto& entry) { return entry.tableName.starts_with(language + "_"); };
    if (!words.entries.empty() && std::ranges::none_of(words.entries, isOfLanguage))
        words.reset = true;
}

Routine UpdateTables(TableUpdate update)
{
    const ArrivingFile versionFile = RequestTableFile("version.vyr");
    co_await Until([&] { return versionFile->has_value(); });
    const auto versions = TableUpdateManager::ParseVersions(**versionFile);
    if (!versions)
        throw std::runtime_error("the version file is no JSON object");
    update->SetRemoteData(*versions);

    update->SetCurrentPack(DownloadManager::TABLEPACKNAME, DownloadManager::GetTablePath());
    if (!update->IsCurrentPackUpToDate())
        co_await UpdateCommonPack(update);
    DownloadManager::m_nTableVersion = update->CurrentPack().version;

    const std::string language = LanguageManager::GetLanguageName(LanguageManager::LanguageType());
    update->SetCurrentPack(DownloadManager::GetLanguagePackName(),
                           DownloadManager::GetTablePath(LanguageManager::LanguageType()));
    co_await UpdateLanguagePack(update, "lang_" + language + ".dat");
    LanguageManager::SetLanguageVersion(update->CurrentPack().version);

    update->SetCurrentPack("prohibited", DownloadManager::GetProhibitedTablePath());
    ResetWordsOfOtherLanguage(update->CurrentPack(), language);
    co_await UpdateLanguagePack(update, "prohibited_" + language + "_text_words.dat");
    DownloadManager::m_nProhibitedTableVersion = update->CurrentPack().version;
}

void ReportFailedTableUpdate(std::exception_ptr failure)
{
    try {
        std::rethrow_exception(failure);
    } catch (const TableUpdateManager::StorageError& error) {
        Log::Warning("the tables can't be updated: {}", error.what());
        return ShowFullDisk();
    } catch (const std::exception& error) {
        Log::Warning("the tables can't be updated: {}", error.what());
    }
    Controller_NetworkError::OnErrorTableDataError();
}
} // namespace

void DownloadManager::CheckTableUpdates(Text* status, Slider* bar, Text* percentage, std::function<void()> ended)
{
    const auto update = std::make_shared<TableUpdateManager>(status, bar, percentage, std::move(ended));
    m_tableUpdate.Stop();
    m_tableUpdate =
        RoutineUtils::StartThrowingRoutine(this, UpdateTables(update), [update](std::exception_ptr failure) {
            if (failure)
                ReportFailedTableUpdate(failure);
            else
                update->FinishUpdate();
        });
}

void DownloadManager::CheckTableVersion(std::function<void(TableVersionState)> answered)
{
    const auto compare = [answered = std::move(answered)](std::string_view file) {
        auto versions = TableUpdateManager::ParseVersions(file);
        if (!versions)
            return Controller_NetworkError::OnErrorTableDataError();
        TableVersionState state = TableVersionState::Latest;
        if ((*versions)[std::string(TABLEPACKNAME)] != m_nTableVersion)
            state = state | TableVersionState::NeedDataUpdate;
        if ((*versions)[std::string(GetLanguagePackName())] != LanguageManager::LanguageVersion())
            state = state | TableVersionState::NeedLocalizeUpdate;
        answered(state);
    };
    DownloadRequest::Start(TableFileAddress("version.vyr"), compare)->RunByItself();
}

void DownloadManager::CheckTableVersion(std::function<void()> isCurrent)
{
    const auto compare = [isCurrent = std::move(isCurrent)](const auto& versions) {
        const auto isOlder = [&](std::string_view pack, int32_t local) {
            const auto remote = versions.find(std::string(pack));
            return remote != versions.end() && local < remote->second;
        };
        if (isOlder(TABLEPACKNAME, m_nTableVersion) ||
            isOlder(GetLanguagePackName(), LanguageManager::LanguageVersion()))
            Controller_NetworkError::OnErrorTableDataUpdate();
        else if (isCurrent)
            isCurrent();
    };
    NetworkManager::WEB<PlayerCalls>()->Send_PlayerCdnVersion({this, compare}).OnErrorOk(SceneManager::RestartGame);
}

std::shared_ptr<LoadingTipTextureLoader> DownloadManager::GetLoadingTipLoader(bool isBanner, bool usingUniqueURL)
{
    return std::make_shared<LoadingTipTextureLoader>(isBanner, usingUniqueURL);
}

void DownloadManager::PurgeAllBannerCache()
{
    LoadingTipTextureLoader::DisposeCacheAll(/*abortLoads=*/true, /*clearChecked=*/false);
}

void DownloadManager::PurgeBannerCache(bool banners)
{
    LoadingTipTextureLoader::DisposeCache(banners);
}

std::string DownloadManager::GetTablePath()
{
    return PathUtil::GetStorageFilePath("table/common/");
}

std::string DownloadManager::GetTablePath(LanguageManager_eLanguage)
{
    const std::string language = LanguageManager::GetLanguageName(LanguageManager::LanguageType());
    return PathUtil::GetStorageFilePath("table/lang_" + language + "/");
}

std::string DownloadManager::GetProhibitedTablePath()
{
    return PathUtil::GetStorageFilePath("table/prohibited/");
}
