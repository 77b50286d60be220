#include "startup/ResourceDownloadFlowController.h"

#include "app/ui/UIManager.h"
#include "assets/AssetBundleManager.h"
#include "assets/UIView_Download.h"
#include "core/ids/net.h"
#include "core/ids/views.h"
#include "net/NetworkManager.h"
#include "net/web/calls/LogCalls.h"
#include "platform/MarketingSDK.h"

REGISTER(ResourceDownloadFlowController);

static Ref<UIView_Download> FindDownloadView()
{
    if (!UIManager::Instance || !UIManager::Instance->IsOpenUI(eUIType::V_DownloadCDN_canvas))
        return {};
    return UIManager::Instance->FindComponent<UIView_Download>(eUIType::V_DownloadCDN_canvas);
}

void ResourceDownloadFlowController::SetProgressText(std::string text)
{
    if (const Ref<UIView_Download> view = FindDownloadView())
        view->SetText(std::move(text));
}

void ResourceDownloadFlowController::SetProgressValue(float fraction)
{
    if (const Ref<UIView_Download> view = FindDownloadView())
        view->SetProgressValue(fraction);
}

void ResourceDownloadFlowController::StartDownload(std::function<void()> finished)
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::CDNDownloadStart);
    MarketingSDK::SendAppEvent(MarketingSDK::Event::cdn_download_start);
    Instance()->Initialize(std::move(finished));
    Instance()->StartDownloadFull();
}

void ResourceDownloadFlowController::Purge()
{
    if (IsInstantiated())
        Destroy(Instance()->object);
}

Routine ResourceDownloadFlowController::DownloadFull()
{
    constexpr auto Full = AssetBundleManager::BundleListType::Full;
    if (AssetBundleManager::GetNeededDownloadSize(Full) > 0 || AssetBundleManager::HasOrphanPacks()) {
        UIManager::Instance->OpenUI(eUIType::V_DownloadCDN_canvas);
        AssetBundleManager::SetDownloadPriorityHigh();
        const auto isFinished = std::make_shared<bool>(false);
        AssetBundleManager::Instance()->StartDownload(Full, [isFinished] { *isFinished = true; });
        while (!*isFinished)
            co_await NextFrame();
    }
    OnDownloadFinished();
}

void ResourceDownloadFlowController::OnDownloadFinished()
{
    NetworkManager::WEB<LogCalls>()->Send_VSL_Funnel(VelquorFunnelType::CDNDownloadComplete);
    MarketingSDK::SendAppEvent(MarketingSDK::Event::cdn_download_finished);
    if (UIManager::Instance->IsCurrentUI(eUIType::V_DownloadCDN_canvas))
        UIManager::Instance->CloseCurrentUI();
    if (m_onDownloadFinished)
        m_onDownloadFinished();
    Purge();
}

// --- Nothing calls these yet ---

void ResourceDownloadFlowController::ContinueBackgroundDownload(std::function<void()> finished)
{
    m_backgroundDownloadFinishAction = std::move(finished);
    m_continueSignal = true;
}

Routine ResourceDownloadFlowController::WaitForContinueDownload()
{
    m_continueSignal = false;
    while (!m_continueSignal)
        co_await NextFrame();
}

void ResourceDownloadFlowController::FinishBackgroundDownload()
{
    if (m_backgroundDownloadFinishAction)
        m_backgroundDownloadFinishAction();
    Purge();
}
