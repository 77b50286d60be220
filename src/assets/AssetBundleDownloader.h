#pragma once
#include "core/ids.h"

#include <string>

// Fetches one file from the delivery network on a worker thread.
class AssetBundleDownloader {
public:
    // Without a `path` the body is received into DownloadedBuffer. With one it is written to that path's storage form.
    AssetBundleDownloader(std::string url, std::string path, int32_t timeoutMilliseconds)
        : Url(std::move(url)), Path(std::move(path)), Timeout(timeoutMilliseconds)
    {}

    // Starts an attempt.
    void DownloadAsync();

    bool IsDone() const;

    // The MD5 of the received body, in lower-case hexadecimal.
    std::string Hash() const;

    std::string Url;
    std::string Path;
    int32_t Timeout; // milliseconds

    // These tell the scheduler what to do with the bundle afterwards.
    bool DownloadOnly = false;
    bool DontRemove = false;

    // These may be read once the attempt is done.
    ErrorCode LastError = ErrorCode::ERROR_NETWORK;
    std::string LastErrorMessage;
    int32_t DownloadedLength = 0;
    int32_t ContentLength = 0;
    std::string DownloadedBuffer;
};
