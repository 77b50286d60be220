#include "net/web/DownloadRequest.h"

#include "app/scenes/SceneManager.h"
#include "app/services/Util.h"
#include "app/ui/UIManager.h"
#include "engine/services/Http.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"
#include "net/Controller_NetworkError.h"
#include "net/NetworkManager.h"
#include "net/RetryQuestion.h"

namespace {
using DownloadFailure = Controller_NetworkError::ErrorReason;

constexpr size_t LargestDownload = 256 << 20; // bytes

void UnblockInputAfterDownload()
{
    if (UIManager::Instance)
        UIManager::Instance->SetActiveCollisionPannel(false);
}

void ShowDownloadFailure(DownloadFailure::DetailReason detail, const std::string& text)
{
    Controller_NetworkError::OnErrorWEBResponseFail(DownloadFailure::ServerType::Web, detail, text,
                                                    NetworkManager::SendRetryListAll, DownloadRequest::OnClickGameEnd);
}

Routine PollDownload(std::shared_ptr<DownloadRequest> request)
{
    co_await Until(request);
}
} // namespace

std::shared_ptr<DownloadRequest> DownloadRequest::Start(std::string url, RecvCallback received, ErrorCallback failed)
{
    const auto request = std::make_shared<DownloadRequest>();
    request->m_recvCallback = std::move(received);
    request->m_errCallback = std::move(failed);
    request->Init(std::move(url), /*usingUniqueURL=*/true);
    return request;
}

std::shared_ptr<DownloadRequest> DownloadRequest::Start(std::string url, bool usingUniqueURL, Headers headers)
{
    const auto request = std::make_shared<DownloadRequest>();
    request->m_requestHeader = std::move(headers);
    request->Init(std::move(url), usingUniqueURL);
    return request;
}

void DownloadRequest::Init(std::string url, bool usingUniqueURL)
{
    m_phase = url.empty() ? Phase::Finished : Phase::UnderWay;
    Error = url.empty() ? "The address is empty." : "";
    if (url.empty())
        return;
    m_fDuration = 0;
    m_szUrl = usingUniqueURL ? Util::GetUniqueUrl(url) : std::move(url);
    m_cWWW = Http::Send({.url = m_szUrl, .headers = std::exchange(m_requestHeader, {}), .limit = LargestDownload});
}

bool DownloadRequest::IsDone()
{
    if (m_phase != Phase::UnderWay)
        return true;
    const bool hasNetwork = Application::Machine().network != Reachability::None;
    const bool isRunning = !m_cWWW->IsDone();
    if (hasNetwork && isRunning) {
        m_fDuration += Clock::UnscaledDelta();
        if (m_fDuration <= m_fConnectionTimeOut)
            return false;
    }

    // A callback may drop the last other reference.
    const auto self = shared_from_this();
    m_phase = Phase::Finished;
    if (!hasNetwork)
        OnNoNetwork();
    else if (isRunning)
        OnTimeOut();
    else
        OnFinished();
    return true;
}

void DownloadRequest::OnNoNetwork()
{
    DisposeWWW();
    OfferRetry([url = m_szUrl] {
        Controller_NetworkError::OnErrorDeviceNetworkError_WEB(url, NetworkManager::SendRetryListAll, OnClickGameEnd);
    });
}

void DownloadRequest::OnTimeOut()
{
    DisposeWWW();
    if (m_recvCallback)
        OfferRetry([url = m_szUrl] { ShowDownloadFailure(DownloadFailure::DetailReason::NoResponse, url); });
}

void DownloadRequest::OnFinished()
{
    Error = m_cWWW->error;
    if (!IsError()) {
        try {
            if (m_recvCallback)
                m_recvCallback(m_cWWW->body);
        } catch (...) {
            // The exception's text might quote the body.
            Log::Error("a downloaded file could not be handled");
        }
        return;
    }
    const auto call = std::exchange(m_cWWW, {});
    UnblockInputAfterDownload();
    constexpr int32_t notFound = 404;
    if (onMissingFile && call->status == notFound) {
        onMissingFile();
    } else if (m_errCallback) {
        m_errCallback(*call);
    } else if (m_recvCallback) {
        OfferRetry([text = fmt::format("WWW Error : {} - API : {}", Error, m_szUrl)] {
            ShowDownloadFailure(DownloadFailure::DetailReason::None, text);
        });
    }
}

void DownloadRequest::OfferRetry(std::function<void()> show)
{
    m_phase = Phase::AwaitsAnswer;
    UnblockInputAfterDownload();
    RetryQuestion::Ask(
        {.show = std::move(show), .retry = [self = shared_from_this()] { self->OnClickSendRetry(); }, .owner = this});
}

void DownloadRequest::OnClickSendRetry()
{
    Controller_NetworkError::Close();
    Init(m_szUrl, /*usingUniqueURL=*/false);
    RunByItself();
}

void DownloadRequest::RunByItself()
{
    NetworkManager::WEB<Component>()->StartRoutine(PollDownload(shared_from_this()));
}

void DownloadRequest::OnClickGameEnd()
{
    SceneManager::RestartGame();
}

void DownloadRequest::DisposeWWW()
{
    if (const auto call = std::exchange(m_cWWW, {}))
        call->Abort();
}
