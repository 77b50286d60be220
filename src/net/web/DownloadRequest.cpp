#include "net/web/DownloadRequest.h"

#include "core/diagnostics/NotBuilt.h"

std::shared_ptr<DownloadRequest> DownloadRequest::Start(std::string, RecvCallback)
{
    return NotBuilt("DownloadRequest::Start", std::make_shared<DownloadRequest>());
}

bool DownloadRequest::IsDone() const
{
    return NotBuilt("DownloadRequest::IsDone", true);
}
