#include "assets/AssetBundleDownloader.h"

#include "app/services/Util.h"
#include "assets/ParallelFileWriter.h"
#include "assets/ZipReader.h"
#include "core/ids/assets.h"
#include "core/io/BinaryUtil.h"
#include "core/io/PathUtil.h"
#include "engine/base/Assert.h"
#include "engine/base/Files.h"
#include "engine/services/Http.h"
#include "engine/system/Application.h"
#include "engine/system/Clock.h"

#include <cstdio>
#include <system_error>
#include <thread>

#include <openssl/evp.h>
#include <sys/resource.h>
#include <unistd.h>

// Takes the body of one attempt. The HTTP worker owns it until the call is done, and the main thread afterwards.
struct AssetBundleDownloader::Receiver {
    explicit Receiver(std::string file) : target(std::move(file)), partial(Files::TemporaryName(target))
    {
        EVP_DigestInit_ex(digest.get(), EVP_md5(), nullptr);
    }

    Receiver(const Receiver&) = delete;

    // A stored file bears this name no more.
    ~Receiver() { std::remove(partial.c_str()); }

    bool Take(std::string_view bytes)
    {
        if (isCancelled)
            return false;
        EVP_DigestUpdate(digest.get(), bytes.data(), bytes.size());
        if (target.empty()) {
            buffer += bytes;
            return true;
        }
        return Open() && (std::fwrite(bytes.data(), 1, bytes.size(), file.get()) == bytes.size() || FailToWrite());
    }

    bool Open()
    {
        if (file)
            return true;
        file.reset(std::fopen(partial.c_str(), "wb"));
        return file || Fail(ErrorCode::ERROR_FILE_CANNOT_OPEN, std::generic_category().message(errno));
    }

    // Gives the file its final name.
    bool Store()
    {
        if (target.empty())
            return true;
        if (!Open())
            return false;
        return (std::fclose(file.release()) == 0 && std::rename(partial.c_str(), target.c_str()) == 0) || FailToWrite();
    }

    std::string Hash()
    {
        unsigned char bytes[EVP_MAX_MD_SIZE];
        unsigned length = 0;
        EVP_DigestFinal_ex(digest.get(), bytes, &length);
        return Ombrine::BinaryUtil::ByteArrayToHex({reinterpret_cast<const char*>(bytes), length});
    }

    bool FailToWrite()
    {
        const int cause = errno;
        return Fail(cause == ENOSPC || cause == EDQUOT ? ErrorCode::ERROR_DISK_FULL : ErrorCode::ERROR_IOERROR,
                    "#IOError# " + std::generic_category().message(cause));
    }

    bool Fail(ErrorCode code, std::string text)
    {
        error = code;
        message = std::move(text);
        return false;
    }

    const std::string target;

    // No other attempt writes into this file, not even one of a second client on the same data.
    const std::string partial;
    std::atomic<bool> isCancelled = false;
    std::unique_ptr<EVP_MD_CTX, void (*)(EVP_MD_CTX*)> digest{EVP_MD_CTX_new(), EVP_MD_CTX_free};
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file{nullptr, std::fclose};
    std::string buffer;
    ErrorCode error = ErrorCode::ERROR_SUCCESS;
    std::string message;
};

// One unpacking. Its thread owns the results until `isDone` is set.
struct AssetBundleDownloader::Unpacker {
    // A pack whose unpacking was stopped stays, so that the next download finds it.
    void Run(const std::stop_token& stop, const std::string& path)
    {
        const std::string pack = PathUtil::ConvertFilenameToMD5(path);
        ZipReader archive = ZipReader::OpenFile(pack);
        if (!archive.IsOpen())
            error = ErrorCode::ERROR_INVALID_FILE;
        for (; processed < archive.Count() && error == ErrorCode::ERROR_SUCCESS; ++processed) {
            if (stop.stop_requested())
                return;
            error = Extract(archive, processed, Ombrine::Path::GetDirectoryName(path));
        }
        AwaitFiles();
        Files::Delete(pack);
        isDone = true;
    }

    ErrorCode Extract(ZipReader& archive, int32_t entry, const std::string& folder)
    {
        const std::string name = archive.PlainName(entry);
        if (name.empty()) {
            ++refused;
            return ErrorCode::ERROR_SUCCESS;
        }
        const std::string target = PathUtil::ConvertFilenameToMD5(folder + "/" + name);
        if (Files::Exists(target))
            return ErrorCode::ERROR_SUCCESS;
        std::optional<std::string> bytes = archive.Read(entry);
        if (!bytes)
            return ErrorCode::ERROR_INVALID_FILE;
        extracted.emplace_back(name, Ombrine::BinaryUtil::GetMd5(*bytes));
        writer.Write(target, std::move(*bytes));
        return ErrorCode::ERROR_SUCCESS;
    }

    // Only the files that have reached the disk count as written.
    void AwaitFiles()
    {
        const std::vector<FileError> results = writer.Finish();
        for (size_t i = 0; i < results.size(); ++i) {
            if (results[i] == FileError::None)
                written.push_back(std::move(extracted[i]));
            else if (error == ErrorCode::ERROR_SUCCESS)
                error = results[i] == FileError::DiskFull ? ErrorCode::ERROR_DISK_FULL : ErrorCode::ERROR_IOERROR;
        }
    }

    std::atomic<int32_t> processed = 0;
    std::atomic<bool> isDone = false;
    ParallelFileWriter writer;
    std::vector<std::pair<std::string, std::string>> extracted;
    std::vector<std::pair<std::string, std::string>> written;
    int32_t refused = 0;
    ErrorCode error = ErrorCode::ERROR_SUCCESS;

    // The thread is the last member, so that it is joined before the others end.
    std::jthread thread;
};

AssetBundleDownloader::AssetBundleDownloader(std::string_view url, std::string path, int32_t timeoutMilliseconds)
    : Url(Util::GetUniqueUrl(url)), Path(std::move(path)), Timeout(timeoutMilliseconds),
      m_quitting(Application::quitting.Subscribe([this] { Release(); }))
{}

AssetBundleDownloader::~AssetBundleDownloader()
{
    DisposeWeb();
}

void AssetBundleDownloader::DownloadAsync()
{
    ASSERT(IsMainThread(), "the downloader's state has no lock");
    constexpr size_t LargestInMemory = 256 << 20;
    constexpr size_t LargestFile = std::numeric_limits<int32_t>::max();
    const int32_t attempts = RetryCount + 1;
    Dispose();
    RetryCount = attempts;
    m_connectMaxTime = Clock::RealTime() + Timeout / 1000.0;
    m_receiver = std::make_shared<Receiver>(Path.empty() ? "" : PathUtil::ConvertFilenameToMD5(Path));
    m_call = Http::Send({.url = Url,
                         .idleTimeout = Timeout / 1000.0,
                         .limit = Path.empty() ? LargestInMemory : LargestFile,
                         .mayBeMissing = IsOptional,
                         .onData = [receiver = m_receiver](std::string_view bytes) { return receiver->Take(bytes); }});
}

void AssetBundleDownloader::UnpackAsync(bool lowPriority)
{
    m_isDone = !UnpackMode;
    if (m_isDone)
        return;
    m_unpacker = std::make_unique<Unpacker>();
    m_unpacker->thread = std::jthread([unpacker = m_unpacker.get(), path = Path, lowPriority](std::stop_token stop) {
        constexpr int BelowNormal = 5;
        if (lowPriority)
            setpriority(PRIO_PROCESS, gettid(), BelowNormal);
        unpacker->Run(stop, path);
    });
}

bool AssetBundleDownloader::IsDone()
{
    if (IsConnectTimeout()) {
        DisposeWeb();
        SetErrorInfo(ErrorCode::ERROR_TIMEOUT, "ConnectionTimeout");
        m_isDone = true;
    }
    if (m_call) {
        const bool hasEnded = m_call->IsDone();
        DownloadedLength = static_cast<int32_t>(m_call->received);
        ContentLength = static_cast<int32_t>(std::min<int64_t>(m_call->length, std::numeric_limits<int32_t>::max()));
        if (hasEnded)
            FinishAttempt();
    } else if (!m_isDone && m_unpacker && m_unpacker->isDone) {
        FinishUnpacking();
    }
    return m_isDone;
}

void AssetBundleDownloader::FinishAttempt()
{
    const auto call = std::exchange(m_call, {});
    const auto receiver = std::exchange(m_receiver, {});
    m_isDone = true;
    if (call->failure == HttpCall::Failure::None && receiver->Store()) {
        m_hash = receiver->Hash();
        DownloadedBuffer = std::move(receiver->buffer);
    } else if (receiver->error != ErrorCode::ERROR_SUCCESS) {
        SetErrorInfo(receiver->error, receiver->message);
    } else {
        SetErrorInfo(*call);
    }
}

void AssetBundleDownloader::FinishUnpacking()
{
    m_isDone = true;
    if (m_unpacker->refused > 0)
        Log::Warning("{}: {} entries have no plain name, and were skipped", Path, m_unpacker->refused);

    // What was written before a failure is whole, so it counts.
    UnpackedFiles = std::move(m_unpacker->written);
    if (m_unpacker->error == ErrorCode::ERROR_SUCCESS)
        return;
    SetErrorInfo(m_unpacker->error, "#IOError# The pack could not be unpacked.");
    Log::Warning("{} could not be unpacked", Path);
}

void AssetBundleDownloader::SetErrorInfo(const HttpCall& failed)
{
    using Failure = HttpCall::Failure;
    const bool wasAnswered = failed.status != 0;
    if (failed.failure == Failure::Timeout)
        SetErrorInfo(ErrorCode::ERROR_TIMEOUT, wasAnswered ? "ReadTimeout" : "ConnectionTimeout");
    else if (failed.failure == Failure::Connection)
        SetErrorInfo(ErrorCode::ERROR_TIMEOUT, wasAnswered ? "ReceiveFailure" : "ConnectFailure");
    else if (failed.failure == Failure::Protocol)
        SetErrorInfo(ErrorCode::ERROR_TIMEOUT, "HeaderRecieveTimeout");
    else if (failed.failure != Failure::Status)
        SetErrorInfo(ErrorCode::ERROR_NETWORK_CONNECTION_ERROR, failed.error);
    else if (failed.status == 408)
        SetErrorInfo(ErrorCode::ERROR_TIMEOUT, "ProtocolError");
    else
        SetErrorInfo(failed.status == 404 ? ErrorCode::ERROR_NETWORK_NOT_FOUND : ErrorCode::ERROR_NETWORK,
                     failed.error);
}

void AssetBundleDownloader::SetErrorInfo(ErrorCode code, std::string message)
{
    LastError = code;
    LastErrorMessage = std::move(message);
}

bool AssetBundleDownloader::IsConnectTimeout() const
{
    const bool isConnecting = m_call && !m_call->IsDone() && m_call->length == 0 && m_call->received == 0;
    return isConnecting && m_connectMaxTime < Clock::RealTime();
}

float AssetBundleDownloader::DownloadProgress() const
{
    return ContentLength == 0 ? 0 : static_cast<float>(DownloadedLength) / static_cast<float>(ContentLength);
}

int32_t AssetBundleDownloader::GetZipEntryCount() const
{
    return UnpackMode ? ZipReader::OpenFile(PathUtil::ConvertFilenameToMD5(Path)).Count() : 0;
}

int32_t AssetBundleDownloader::ZipEntryProcessed() const
{
    return m_unpacker ? m_unpacker->processed.load() : 0;
}

void AssetBundleDownloader::DisposeWeb()
{
    if (!m_call)
        return;
    std::exchange(m_receiver, {})->isCancelled = true;
    std::exchange(m_call, {})->Abort();
}

void AssetBundleDownloader::Release()
{
    DisposeWeb();
    m_unpacker.reset();
    DownloadedBuffer = std::string();
    UnpackedFiles.clear();
}

void AssetBundleDownloader::ReleaseAndMarkError()
{
    Release();
    SetErrorInfo(ErrorCode::ERROR_INVALID_FILE, "Download was succeeded but file is invalid");
    m_isDone = true;
}

void AssetBundleDownloader::Dispose()
{
    Release();
    ResetErrorInfo();
    m_hash.clear();
    RetryCount = 0;
    DownloadedLength = 0;
    ContentLength = 0;
    m_isDone = false;
}
