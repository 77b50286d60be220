#pragma once
#include "core/ids.h"
#include "core/ids/assets.h"
#include "engine/base/Event.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
struct HttpCall;
}

// Fetches one file from the delivery network and unpacks it if it is a pack, both on worker threads. It never judges
// the file: callers compare length and hash. Use it from the main thread only. Destroying it cancels its work.
class AssetBundleDownloader {
public:
    // Without a `path` the body is received into DownloadedBuffer. With one it is written to that path's storage form,
    // which it gets only once it has arrived whole. The address is made unique once, for all attempts.
    AssetBundleDownloader(std::string_view url, std::string path, int32_t timeoutMilliseconds);
    ~AssetBundleDownloader();

    // Starts an attempt, and cancels the one before.
    void DownloadAsync();

    // Writes the entries of the pack beside it, except those that exist, and then deletes the pack. Needs UnpackMode.
    void UnpackAsync(bool lowPriority);

    // Brings the lengths up to date and, once the attempt or the unpacking has ended, the results. Also ends an attempt
    // for which IsConnectTimeout holds.
    bool IsDone();

    // Whether the attempt has waited for the start of its reply for longer than Timeout.
    bool IsConnectTimeout() const;

    float DownloadProgress() const;

    // The MD5 of the received body, in lower-case hexadecimal. Is empty until an attempt has succeeded.
    const std::string& Hash() const { return m_hash; }

    int32_t GetZipEntryCount() const;
    int32_t ZipEntryProcessed() const;

    // Makes the downloader idle. The error stays until the next attempt.
    void Reuse() { m_isDone = false; }

    void ResetRetryCount() { RetryCount = 0; }

    // Aborts the request. An aborted attempt leaves neither a file nor results.
    void DisposeWeb();

    // Also stops the unpacking, and drops the buffer and the list of unpacked files.
    void Release();

    // Says that the file arrived but can't be used.
    void ReleaseAndMarkError();

    // Forgets all but the address, the path and the flags.
    void Dispose();

    void SetErrorInfo(ErrorCode code, std::string message);

    void ResetErrorInfo() { SetErrorInfo(ErrorCode::ERROR_SUCCESS, {}); }

    // Nothing calls this yet.
    bool IsDownloading() { return m_call && !IsDone(); }

    std::string Url;
    std::string Path;
    int32_t Timeout; // milliseconds

    // Says that the delivery network may lack the file, so that its absence is not logged.
    bool IsOptional = false;

    // These tell the scheduler what to do with the file afterwards.
    bool DownloadOnly = false;
    bool DontRemove = false;
    bool UnpackMode = false;

    // The attempts that were started since the last reset.
    int32_t RetryCount = 0;

    // IsDone writes these.
    ErrorCode LastError = ErrorCode::ERROR_SUCCESS;
    std::string LastErrorMessage;
    int32_t DownloadedLength = 0;
    int32_t ContentLength = 0;
    std::string DownloadedBuffer;

    // The name and the MD5 of each entry that the last unpacking wrote.
    std::vector<std::pair<std::string, std::string>> UnpackedFiles;

private:
    struct Receiver;
    struct Unpacker;

    void FinishAttempt();
    void FinishUnpacking();
    void SetErrorInfo(const engine::HttpCall& failed);

    std::shared_ptr<engine::HttpCall> m_call;
    std::shared_ptr<Receiver> m_receiver;
    std::unique_ptr<Unpacker> m_unpacker;
    std::string m_hash;
    bool m_isDone = false;
    double m_connectMaxTime = 0; // seconds of real time

    // The program ends without destroying the downloader, whose thread must not outlive the statics that it needs.
    Subscription m_quitting;
};
