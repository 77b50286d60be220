#pragma once
#include "core/patterns/ComponentSingleton.h"

#include <functional>
#include <string>

// Leads through the download of all bundles before play. It lives for one download.
class ResourceDownloadFlowController : public ComponentSingleton<ResourceDownloadFlowController> {
public:
    // `finished` runs inside the call when nothing is left to download.
    static void StartDownload(std::function<void()> finished);

    // These go to the download view, and do nothing while that is closed.
    static void SetProgressText(std::string text);
    static void SetProgressValue(float fraction);

    static void Purge();

    void Initialize(std::function<void()> finished) { m_onDownloadFinished = std::move(finished); }

    void StartDownloadFull() { StartRoutine(DownloadFull()); }

    // These hand over a download that goes on in the background: the wait ends when the download is continued.
    // Nothing calls these yet.
    void ContinueBackgroundDownload(std::function<void()> finished);
    Routine WaitForContinueDownload();
    void FinishBackgroundDownload();

    FIELDS_OF(ResourceDownloadFlowController, Component)

private:
    Routine DownloadFull();
    void OnDownloadFinished();

    std::function<void()> m_onDownloadFinished;
    std::function<void()> m_backgroundDownloadFinishAction;
    bool m_continueSignal = false;
};
