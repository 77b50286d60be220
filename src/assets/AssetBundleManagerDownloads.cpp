// The scheduling of downloads and of unpacking, and the report of their progress.
#include "app/scenes/SceneManager.h"
#include "app/services/GameDefine.h"
#include "app/ui/UIManager.h"
#include "assets/AssetBundleDownloader.h"
#include "assets/AssetBundleManager.h"
#include "assets/FullDisk.h"
#include "core/ids/assets.h"
#include "core/ids/scenes.h"
#include "core/ids/views.h"
#include "core/text/StringDefine.h"
#include "core/text/StringExts.h"
#include "core/text/StringFormatter.h"
#include "core/text/ToolsTexts.h"
#include "engine/base/Files.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"
#include "net/UIPopup_NetworkError_canvas.h"
#include "platform/DeviceInfo.h"
#include "startup/ResourceDownloadFlowController.h"

namespace {
bool IsPackName(std::string_view name)
{
    return name.ends_with(".zip");
}

std::shared_ptr<AssetBundleDownloader> MakePackDownloader(const std::string& name)
{
    auto downloader = std::make_shared<AssetBundleDownloader>(AssetBundleManager::BaseDownloadingURL + name,
                                                              AssetBundleManager::GetAssetBundlePath(name),
                                                              GameDefine::downloaderTimeout);
    downloader->DownloadOnly = true;
    downloader->UnpackMode = true;
    return downloader;
}
} // namespace

// --- The download of a whole list ---

int64_t AssetBundleManager::GetNeededDownloadSize(BundleListType type, std::vector<std::string>* needed)
{
    if (!m_instance || type == BundleListType::None || !m_instance->m_AssetBundleManifest)
        return 0;
    std::vector<std::string> unwanted;
    return m_instance->CollectNeededDownload(m_instance->GetBundleList(type), needed ? *needed : unwanted);
}

int64_t AssetBundleManager::CollectNeededDownload(const std::vector<std::string>& names,
                                                  std::vector<std::string>& needed) const
{
    needed.clear();
    int64_t size = 0;
    for (const std::string& name : names) {
        const auto remote = m_remoteBundles.find(name);
        if (remote == m_remoteBundles.end())
            continue;

        // A pack is fetched only once. Its bundles are fetched singly when they change.
        const std::string recorded = GetLocalBundleInfo(name);
        if (!recorded.empty() && (IsPackName(name) || StringExts::EqualsIgnoreCase(recorded, remote->second.hash)))
            continue;
        size += remote->second.size;
        needed.push_back(name);
    }
    return size;
}

void AssetBundleManager::StartDownload(BundleListType type, DownloadCdnEndCallback ended)
{
    CurrentDownloadBundleList = type;
    m_status = ErrorStatus::None;
    m_downloadCdnEndCallback = std::move(ended);
    std::vector<std::string> needed;
    GetNeededDownloadSize(type, &needed);

    // The program may have ended between the last download and the unpacking.
    if (needed.empty())
        ResolveOrphanPackFiles();
    if (needed.empty() && !IsUnpackWorking())
        After(0.01, [this] { FinishDownload(); });
    else
        StartRoutine(DownloadFromCDN(std::move(needed)));
}

Routine AssetBundleManager::DownloadFromCDN(std::vector<std::string> needed)
{
    ResumeDownload();
    m_finishedSize = 0;
    m_speed.ResetTransferSpeed(Clock::RealTime());
    m_unpackQueue.clear();
    for (const std::string& name : needed) {
        if (IsPackName(name))
            DownloadPackedAssetBundle(name);
        else
            DownloadAssetBundleAsync(name, /*noDependency=*/true);
    }
    ResolveOrphanPackFiles();

    const int32_t frameRate = Application::Machine().frameRate;
    if (CDNFrameRate() > 0)
        Application::Machine().frameRate = CDNFrameRate();
    m_isCDNDownload = true;
    while (IsWorking() || IsUnpackWorking())
        co_await NextFrame();
    co_await NextFrame();
    m_isCDNDownload = false;
    Application::Machine().frameRate = frameRate;
    FinishDownload();
}

void AssetBundleManager::FinishDownload()
{
    if (const DownloadCdnEndCallback ended = m_downloadCdnEndCallback)
        ended();
}

void AssetBundleManager::DownloadPackedAssetBundle(const std::string& name)
{
    if (FindDownloader(name) || m_localBundles.hashes.contains(name) || !m_remoteBundles.contains(name))
        return;
    m_downloadWaitList.push_back({name, MakePackDownloader(name)});
    m_totalSize += m_remoteBundles.at(name).size;
}

bool AssetBundleManager::HasOrphanPacks()
{
    return m_instance && !m_instance->OrphanPacks().empty();
}

std::vector<std::string> AssetBundleManager::OrphanPacks() const
{
    std::vector<std::string> orphans;
    for (const auto& [name, hash] : m_localBundles.hashes) {
        if (!IsPackName(name) || FindDownloader(name) || !Files::Exists(GetAssetBundleFile(name)))
            continue;
        const std::string path = GetAssetBundlePath(name);
        if (std::ranges::none_of(m_unpackProgressList, [&](const auto& pack) { return pack->Path == path; }))
            orphans.push_back(name);
    }
    return orphans;
}

void AssetBundleManager::ResolveOrphanPackFiles()
{
    for (const std::string& name : OrphanPacks())
        m_unpackQueue.push_back(MakePackDownloader(name));
    CountPackEntries();
}

void AssetBundleManager::CountPackEntries()
{
    m_unpackTotal = std::ssize(m_unpackQueue);
    for (const auto& pack : m_unpackQueue)
        m_unpackTotal += pack->GetZipEntryCount();
    m_unpackProgress = 0;
}

// --- Limits ---

void AssetBundleManager::SetMaxDownloading(int32_t count)
{
    m_maxDownloading = std::max(std::min(count, GameDefine::downloadThreadMax), THREAD_MIN);
}

void AssetBundleManager::SetDownloadPriorityHigh()
{
    if (!m_instance)
        return;
    m_instance->SetMaxDownloading(GameDefine::downloadThreadMax / (DeviceInfo::SupportASTC() ? 1 : 2));
    m_instance->UnpackThreadMax = UNPACK_THREAD_MAX;
}

// --- The phases of a download ---

std::vector<AssetBundleManager::Download> AssetBundleManager::DownloadsIn(DownloadPhase phase) const
{
    std::vector<Download> downloads;
    std::ranges::copy_if(m_downloadWaitList, std::back_inserter(downloads),
                         [phase](const Download& download) { return download.phase == phase; });
    return downloads;
}

void AssetBundleManager::SetPhase(std::string_view bundleName, DownloadPhase phase)
{
    const auto found = std::ranges::find(m_downloadWaitList, bundleName, &Download::name);
    if (found != m_downloadWaitList.end())
        found->phase = phase;
}

// --- One frame ---

void AssetBundleManager::RunDownloads()
{
    CheckConnectTimeout();
    const bool hasLostNetwork = Application::Machine().network == Reachability::None && !m_downloadingList().empty();
    const bool mayAsk = m_status != ErrorStatus::UserQuery && m_status != ErrorStatus::Interrupted;
    if (hasLostNetwork && mayAsk && !Controller_NetworkError::IsOpenUI()) {
        ShowRetryPopup("NetworkReachability.NotReachable");
        m_status = ErrorStatus::UserQuery;
    }

    if (m_status == ErrorStatus::UserQuery)
        return;
    if (m_status == ErrorStatus::Interrupted)
        CancelDownload();
    else if (m_status == ErrorStatus::ErrorShutdown && m_downloadingList().empty())
        ResolveErrorDownloads();
    else if (IsWorking())
        StepDownloads();
    else if (IsUnpackWorking())
        StepUnpacking();
}

void AssetBundleManager::CheckConnectTimeout()
{
    for (Download& download : m_downloadWaitList) {
        if (download.phase != DownloadPhase::InFlight || !download.downloader->IsConnectTimeout())
            continue;
        download.downloader->DisposeWeb();
        download.downloader->SetErrorInfo(ErrorCode::ERROR_TIMEOUT, "ConnectionTimeout");
        download.downloader->Reuse();
        download.phase = DownloadPhase::Waiting;
    }
}

// Packs that wait stay on the disk, where the next download finds them.
void AssetBundleManager::CancelDownload()
{
    RetryQuestion::Withdraw(this);
    m_downloadWaitList.clear();
    m_unpackQueue.clear();
    m_unpackProgressList.clear();
    m_totalSize = 0;
    m_finishedSize = 0;
}

void AssetBundleManager::StepDownloads()
{
    const int64_t received = CheckFinishedDownload();
    AddNewDownload();
    UpdateProgress(received, m_totalSize);
    if (IsWorking())
        return;

    UpdateProgress(m_totalSize, m_totalSize);
    m_totalSize = 0;
    m_finishedSize = 0;
    CountPackEntries();
    m_speed.ResetTransferSpeed(Clock::RealTime());
    UpdateProgress(0, m_unpackTotal);
    m_status = ErrorStatus::None;
}

void AssetBundleManager::AddNewDownload()
{
    const size_t inFlight = m_downloadingList().size();
    if (std::cmp_greater_equal(inFlight, m_maxDownloading) || inFlight == m_downloadWaitList.size())
        return;
    const auto next = std::ranges::find(m_downloadWaitList, DownloadPhase::Waiting, &Download::phase);
    if (next == m_downloadWaitList.end()) {
        m_status = ErrorStatus::ErrorShutdown;
        return;
    }
    const auto& [name, downloader, phase] = *next;
    if (downloader->RetryCount >= GameDefine::downloaderRetryMax) {
        LogError(name, downloader->LastError,
                 fmt::format("Download error (retry max reached; retry={1}): bundle={0}\nurl={2}\nerror={3}", name,
                             downloader->RetryCount, downloader->Url, downloader->LastErrorMessage));
        return GiveUp(*next);
    }
    next->phase = DownloadPhase::InFlight;

    // A file that arrived whole but is no bundle isn't fetched again: the next frame gives it up.
    if (downloader->LastError != ErrorCode::ERROR_INVALID_FILE)
        downloader->DownloadAsync();
}

// Returns the bytes that have been received so far.
int64_t AssetBundleManager::CheckFinishedDownload()
{
    int64_t received = m_finishedSize;
    for (const Download& download : m_downloadingList()) {
        const bool isDone = download.downloader->IsDone();
        received += download.downloader->DownloadedLength;
        if (!isDone)
            continue;
        SetPhase(download.name, DownloadPhase::Waiting);
        if (download.downloader->LastError == ErrorCode::ERROR_SUCCESS)
            AcceptDownload(download);
        else
            HandleFailedDownload(download);
    }
    return received;
}

void AssetBundleManager::HandleFailedDownload(const Download& download)
{
    const auto& [name, downloader, phase] = download;
    const bool isTimeout = downloader->LastError == ErrorCode::ERROR_TIMEOUT;
    LogError(name, downloader->LastError,
             fmt::format("{} (retry={}): bundle={}\nurl={}\nerror={}", isTimeout ? "Timeout" : "Download error",
                         downloader->RetryCount, name, downloader->Url, downloader->LastErrorMessage));
    if (!isTimeout)
        return GiveUp(download);
    downloader->Reuse();
    DropDownload(name);
    m_downloadWaitList.push_back({name, downloader});
}

void AssetBundleManager::AcceptDownload(const Download& download)
{
    const auto& [name, downloader, phase] = download;
    const auto remote = m_remoteBundles.find(name);
    if (remote == m_remoteBundles.end())
        return DropDownload(name);
    if (downloader->DownloadedLength != remote->second.size || downloader->Hash() != remote->second.hash) {
        LogError(name, ErrorCode::ERROR_INVALID_FILE,
                 fmt::format("Mismatched size or hash (retry={5}): bundle={0}\nsize: my={1}, expected={2}\n"
                             "hash: my={3}, expected={4}",
                             name, downloader->DownloadedLength, remote->second.size, downloader->Hash(),
                             remote->second.hash, downloader->RetryCount));

        // A hash that was recorded earlier would vouch for the wrong file at the next start.
        Files::Delete(GetAssetBundleFile(name));
        return downloader->Reuse();
    }
    if (!downloader->DownloadOnly && !LoadFromFile(name, downloader->DontRemove)) {
        LogError(name, ErrorCode::ERROR_INVALID_FILE,
                 fmt::format("bundle load failed: bundle={0}, path={1}", name, downloader->Path));
        return downloader->ReleaseAndMarkError();
    }
    m_downloadingErrors.erase(name);
    m_finishedSize += downloader->DownloadedLength;
    m_localBundles.hashes[name] = downloader->Hash();
    m_needSaveLocalInfo = true;
    if (downloader->UnpackMode)
        m_unpackQueue.push_back(downloader);
    DropDownload(name);
    downloader->Dispose();
}

void AssetBundleManager::DropDownload(const std::string& name)
{
    std::erase_if(m_downloadWaitList, [&](const Download& each) { return each.name == name; });
}

void AssetBundleManager::StepUnpacking()
{
    int64_t current = m_unpackProgress;
    std::erase_if(m_unpackProgressList, [&](const auto& pack) {
        const bool isDone = pack->IsDone();
        current += pack->ZipEntryProcessed();
        if (!isDone)
            return false;
        for (const auto& [name, hash] : pack->UnpackedFiles)
            m_localBundles.hashes[name] = hash;
        m_needSaveLocalInfo = true;
        m_unpackProgress += pack->ZipEntryProcessed();
        return true;
    });
    UpdateProgress(current, m_unpackTotal);

    if (std::ssize(m_unpackProgressList) < UnpackThreadMax && !m_unpackQueue.empty()) {
        m_unpackProgressList.push_back(m_unpackQueue.front());
        m_unpackQueue.erase(m_unpackQueue.begin());
        m_unpackProgressList.back()->UnpackAsync(/*lowPriority=*/UnpackThreadMax == 1);
    }
    if (IsUnpackWorking())
        return;
    UpdateProgress(m_unpackTotal, m_unpackTotal);
    m_unpackTotal = 0;
    m_unpackProgress = 0;
}

// --- Failures ---

bool AssetBundleManager::IsNoncontinuableError(ErrorCode error)
{
    return error == ErrorCode::ERROR_IOERROR || error == ErrorCode::ERROR_FILE_CANNOT_OPEN ||
           error == ErrorCode::ERROR_DISK_FULL;
}

void AssetBundleManager::LogError(const std::string& bundleName, ErrorCode error, std::string_view text)
{
    Log::Warning("{}", text);
    if (!bundleName.empty() && error != ErrorCode::ERROR_SUCCESS)
        m_downloadingErrors[bundleName] = error;
}

void AssetBundleManager::GiveUp(const Download& download)
{
    SetPhase(download.name, DownloadPhase::GivenUp);
    download.downloader->Reuse();
    download.downloader->ResetRetryCount();
}

void AssetBundleManager::ResolveErrorDownloads()
{
    std::optional<std::string> firstError;
    bool isStorageError = false;
    for (const Download& download : m_unresolvedDownloadList()) {
        firstError = firstError.value_or(download.downloader->LastErrorMessage);
        isStorageError |= IsNoncontinuableError(download.downloader->LastError);
    }
    if (!firstError)
        return ResumeDownload();
    for (const Download& download : m_downloadWaitList)
        download.downloader->Dispose();
    m_status = ErrorStatus::UserQuery;
    if (isStorageError)
        RetryQuestion::Ask({.show = ShowFullDisk, .owner = this});
    else
        ShowRetryPopup(*firstError);
}

void AssetBundleManager::ShowRetryPopup(std::string_view error)
{
    using Popup = Controller_NetworkError;
    const auto opened = [](UIPopup_NetworkError_canvas* popup) {
        if (popup && GameDefine::downloadAutoRetrySeconds > 0)
            popup->SetAutoOk(GameDefine::downloadAutoRetrySeconds);
    };
    const auto show = [opened, error = std::string(error)] {
        const bool hasNetwork = Application::Machine().network != Reachability::None;
        const auto detail = hasNetwork ? Popup::DetailReason::DownloadFail : Popup::DetailReason::NetworkNoReachable;
        Popup::ShowNetworkErrorMessage(Popup::NetworkErrorState::AssetbundleDownloadFail,
                                       {Popup::ServerType::CDN, detail, error}, NetworkManager::SendRetryListAll,
                                       SceneManager::RestartGame, opened);
    };
    const auto retry = [manager = Ref<AssetBundleManager>(this)] {
        Popup::Close();
        if (!manager)
            return;
        manager->m_retryDatas.clear();
        manager->ResumeDownload();
    };
    RetryQuestion::Ask({.show = show, .retry = retry, .owner = this});
}

void AssetBundleManager::ResumeDownload()
{
    for (Download& download : m_downloadWaitList) {
        if (download.phase != DownloadPhase::GivenUp)
            continue;
        download.downloader->Dispose();
        download.phase = DownloadPhase::Waiting;
    }
    m_status = ErrorStatus::None;
}

// --- Progress ---

void AssetBundleManager::UpdateProgress(int64_t current, int64_t total)
{
    if (m_updateProgressCallback)
        m_updateProgressCallback(current, total);
    else if (m_isCDNDownload)
        UpdateCDNProgress(current, total);
}

void AssetBundleManager::UpdateCDNProgress(int64_t current, int64_t total)
{
    m_speed.CalculcateTransferSpeed(current, Clock::RealTime());
    float fraction = total == 0 ? 1 : static_cast<float>(current) / static_cast<float>(total);

    // Downloads count bytes, and unpacking counts entries.
    const bool isDownloading = IsWorking();
    const auto amount = [&](int64_t value) {
        return isDownloading ? Ombrine::Tools::GetProperFileSizeUnitString(value, true) : std::to_string(value);
    };
    if (UIManager::Instance && UIManager::Instance->IsOpenUI(eUIType::V_DownloadCDN_canvas)) {
        ResourceDownloadFlowController::SetProgressText(
            FormatTag(isDownloading ? "System.Loading.DownloadFile.Name" : "System.Loading.Unpacking.Text1.Name",
                      amount(current), amount(total), m_speed.Text(), amount(total - current)));
    } else {
        if (isDownloading && current < total)
            fraction = std::min(fraction, 0.999f);
        ResourceDownloadFlowController::SetProgressText(
            core::FormatForPlayer("{0}/{1} ({2:n1}%)", amount(current), amount(total), fraction * 100));
    }
    ResourceDownloadFlowController::SetProgressValue(fraction);
}

// --- Nothing calls these yet ---

void AssetBundleManager::SetDownloadPriorityLow()
{
    SetDownloadPriorityHigh();
    if (m_instance)
        m_instance->UnpackThreadMax = UNPACK_THREAD_MIN;
}
