#include "app/startup/ResourceDownloadFlowController.h"

#include "app/ui/UIManager.h"
#include "assets/UIView_Download.h"

static Ref<UIView_Download> FindDownloadView()
{
    if (!UIManager::Instance)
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
