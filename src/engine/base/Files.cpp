#include "engine/base/Files.h"

#include "engine/base/AbandonedFiles.h"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <filesystem>

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/stat.h>
#include <sys/statvfs.h>
#include <unistd.h>

namespace engine {
namespace fs = std::filesystem;

static FileError FromSystem(int error)
{
    switch (error) {
    case 0: return FileError::None;
    case ENOENT:
    case ENOTDIR: return FileError::Missing;
    case EACCES:
    case EPERM:
    case EROFS: return FileError::Denied;
    case ENOSPC:
    case EDQUOT: return FileError::DiskFull;
    default: return FileError::Other;
    }
}

// An open file, closed at the end of its scope.
struct OpenFile {
    int handle;

    explicit OpenFile(int opened) : handle(opened) {}

    OpenFile(const OpenFile&) = delete;

    ~OpenFile() { Close(); }

    int Close()
    {
        const int result = handle < 0 ? 0 : close(handle);
        handle = -1;
        return result;
    }
};

FileError Files::Read(const std::string& path, std::string& bytes, size_t limit)
{
    bytes.clear();
    const OpenFile file(
        open(path.c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)); // a pipe without a writer must not hold us
    if (file.handle < 0)
        return FromSystem(errno);
    struct stat about{};
    if (fstat(file.handle, &about) != 0)
        return FromSystem(errno);
    if (!S_ISREG(about.st_mode) || static_cast<uint64_t>(about.st_size) > limit)
        return FileError::Other;

    std::string read(static_cast<size_t>(about.st_size) + 1, '\0'); // one more: has it grown?
    size_t length = 0;
    while (true) {
        if (length == read.size())
            read.resize(read.size() * 2);
        const ssize_t count = ::read(file.handle, read.data() + length, read.size() - length);
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return FromSystem(errno);
        if (count == 0)
            break;
        length += static_cast<size_t>(count);
        if (length > limit)
            return FileError::Other;
    }
    read.resize(length);
    bytes = std::move(read);
    return FileError::None;
}

static int WriteAll(OpenFile& file, std::string_view bytes)
{
    while (!bytes.empty()) {
        const ssize_t count = write(file.handle, bytes.data(), bytes.size());
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            return errno;
        bytes.remove_prefix(static_cast<size_t>(count));
    }
    return fsync(file.handle) == 0 && file.Close() == 0 ? 0 : errno;
}

// The number of temporary files that this process has made. It stands in their names, behind the process's own number.
static std::atomic<uint32_t> s_partCount = 0;

static std::string PartName(pid_t process, uint32_t count)
{
    return fmt::format(".{}-{}.part", process, count);
}

// Returns whether `name` is that of a temporary file whose process has ended.
static bool IsAbandoned(const std::string& name)
{
    pid_t process = 0;
    uint32_t count = 0;
    if (std::sscanf(name.c_str(), ".%d-%u.part", &process, &count) != 2 || name != PartName(process, count))
        return false;

    // The numbers of processes come again, also this one's.
    if (process == getpid())
        return s_partCount == 0;
    return process > 0 && kill(process, 0) != 0 && errno == ESRCH;
}

void internal::DeleteAbandonedFiles(const std::string& folder)
{
    std::vector<fs::path> abandoned;
    std::error_code error;
    for (fs::recursive_directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
        if (IsAbandoned(entry->path().filename()))
            abandoned.push_back(entry->path());
    for (const fs::path& path : abandoned)
        fs::remove(path, error);
}

std::string Files::TemporaryName(const std::string& path)
{
    return fs::path(path).parent_path() / PartName(getpid(), ++s_partCount);
}

std::string Files::SystemTemporaryFolder()
{
    // The path is empty when TMPDIR doesn't name a folder.
    std::error_code ignored;
    const std::string folder = fs::temp_directory_path(ignored);
    return access(folder.c_str(), W_OK | X_OK) == 0 ? folder : "/tmp";
}

FileError Files::Write(const std::string& path, std::string_view bytes)
{
    const fs::path folder = fs::path(path).parent_path();
    std::error_code error;
    if (!folder.empty())
        fs::create_directories(folder, error);
    if (error)
        return FromSystem(error.value());

    // Beside the target: only there is the last step one that can't stop half way.
    std::string part;
    int opened;
    do {
        part = TemporaryName(path);
        opened = open(part.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    } while (opened < 0 && errno == EEXIST); // left by one that was killed: process numbers come again
    OpenFile file(opened);
    if (file.handle < 0)
        return FromSystem(errno);
    int failure = WriteAll(file, bytes);
    if (!failure && rename(part.c_str(), path.c_str()) != 0)
        failure = errno;
    if (failure)
        unlink(part.c_str());
    return FromSystem(failure);
}

FileError Files::Delete(const std::string& path)
{
    std::error_code error;
    const auto count = fs::remove_all(path, error);
    if (error)
        return FromSystem(error.value());
    return count ? FileError::None : FileError::Missing;
}

bool Files::Exists(const std::string& path)
{
    std::error_code error;
    return fs::exists(path, error);
}

int64_t Files::Size(const std::string& path)
{
    std::error_code error;
    const auto size = fs::file_size(path, error);
    return error ? -1 : static_cast<int64_t>(size);
}

int64_t Files::FreeSpace(const std::string& path)
{
    std::error_code error;
    fs::path there = fs::absolute(path, error);
    while (!fs::exists(there, error) && there.has_relative_path())
        there = there.parent_path();
    const fs::space_info space = fs::space(there, error);
    return error ? -1 : static_cast<int64_t>(space.available);
}

std::vector<std::string> Files::List(const std::string& folder, std::string_view pattern)
{
    std::vector<std::string> names;
    const std::string wanted(pattern);
    std::error_code error;
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::string name = entry->path().filename();
        if (fnmatch(wanted.c_str(), name.c_str(), FNM_PERIOD) == 0)
            names.push_back(std::move(name));
    }
    std::sort(names.begin(), names.end());
    return names;
}

// Whether a link leads to somewhere below the folder; one that leads nowhere could be made to lead anywhere.
static bool StaysInside(const fs::path& folder, const fs::path& link)
{
    std::error_code error;
    const fs::path root = fs::canonical(folder, error);
    if (error)
        return false;
    const fs::path target = fs::canonical(link, error);
    if (error)
        return false;
    return std::mismatch(root.begin(), root.end(), target.begin(), target.end()).first == root.end();
}

std::optional<std::string> Files::Inside(const std::string& folder, std::string_view name)
{
    if (name.empty() || name.front() == '/' || name.find('\0') != name.npos || name.find('\\') != name.npos)
        return {};
    fs::path path = folder;
    for (const fs::path& part : fs::path(name)) {
        if (part == ".." || part == ".")
            return {};
        path /= part;
        std::error_code error;
        if (fs::is_symlink(path, error) && !StaysInside(folder, path))
            return {};
    }
    return path.string();
}
} // namespace engine
