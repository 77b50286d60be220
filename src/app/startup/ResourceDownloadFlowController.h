#pragma once
#include <string>

// Leads through the download of the bundles before play.
struct ResourceDownloadFlowController {
    // These go to the download view, and do nothing without one.
    static void SetProgressText(std::string text);
    static void SetProgressValue(float fraction);
};
